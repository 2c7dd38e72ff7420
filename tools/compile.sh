#!/usr/bin/env bash
# Runs the compiler through ccache, from build/NAME, with no word of where the checkout lies:
# so all checkouts share their objects. Clang would write that place into a precompiled header,
# and those who get it from the cache would read another checkout's files.
root=${PWD%/build/*}
PWD=/proc/self/cwd ccache "${@//"$root"\//../../}" || exit

# Ninja needs the list of the headers without that detour, and knows what it makes itself by the name
# from here: by another one it would compile with it only in the next build.
while [ $# -gt 1 ] && [ "$1" != -MF ]; do shift; done
[ "$1" != -MF ] || sed -i "s|/proc/self/cwd/||g; s|\.\./\.\./build/${PWD##*/}/||g" "$2"
