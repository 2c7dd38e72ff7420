# Sourced by ./play, ./test and .ci/run: installs what is missing and builds.
set -euo pipefail
root=$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd)
cd "$root"

packages=(
    g++ cmake ninja-build mold ccache pkg-config
    libsdl2-dev libsdl2-ttf-dev libsdl2-image-dev libsdl2-mixer-dev libfreetype-dev
    libgles-dev libegl-dev libgl1-mesa-dri libegl-mesa0
    libvorbis-dev libcurl4-openssl-dev libwebsockets-dev libssl-dev libpng-dev zlib1g-dev libminizip-dev
    libjsoncpp-dev nlohmann-json3-dev rapidjson-dev libgtest-dev libgmock-dev
    fonts-noto-cjk
)

install_missing() {
    install_packages "${packages[@]}"
    # What speaks with Java is left out where there is none.
    command -v javac >/dev/null || install_packages openjdk-17-jdk-headless || echo "Going on without Java"
}

install_packages() {
    local missing=()
    for package in "$@"; do
        dpkg-query -W -f='${Status}' "$package" 2>/dev/null | grep -q 'ok installed' || missing+=("$package")
    done
    [ ${#missing[@]} = 0 ] && return
    echo "Installing ${missing[*]}"
    local sudo=()
    [ "$(id -u)" = 0 ] || sudo=(sudo)
    "${sudo[@]}" apt-get update -q >/dev/null
    DEBIAN_FRONTEND=noninteractive "${sudo[@]}" apt-get install -y -q --no-install-recommends "${missing[@]}" >/dev/null
}

export CCACHE_BASEDIR=/ CCACHE_NOHASHDIR=1 CCACHE_SLOPPINESS=pch_defines,time_macros CCACHE_MAXSIZE=15G

# build NAME TYPE TARGET...: configures build/NAME and builds the targets there.
build() {
    local name=$1 type=$2
    shift 2
    local options=(-DCMAKE_BUILD_TYPE="$type" -DCMAKE_CXX_COMPILER_LAUNCHER=ccache)
    [ "$name" = sanitize ] && options+=(-DVX_SANITIZE=ON)
    [ -f "build/$name/build.ninja" ] || cmake -S . -B "build/$name" -G Ninja "${options[@]}" >/dev/null
    # An old precompiled header left in place would be read while the new one is made.
    local header
    for header in "build/$name"/CMakeFiles/*/cmake_pch.hxx.gch; do
        [ ! -f "$header" ] || [ -z "$(find src/pch.h src/engine -name '*.h' -newer "$header" -print -quit)" ] || rm "$header"
    done
    cmake --build "build/$name" ${VX_JOBS:+-j "$VX_JOBS"} --target "$@"
}

# resources NAME TYPE: makes what has changed of the game's root, build/game,
# which all configurations share.
resources() {
    build "$1" "$2" vxresources
    "build/$1/vxresources" resources build/game
}
