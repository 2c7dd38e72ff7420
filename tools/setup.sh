# Sourced by ./play, ./test and .ci/run: installs what is missing and builds.
set -euo pipefail
root=$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd)
cd "$root"

packages=(
    clang libclang-rt-14-dev cmake ninja-build mold ccache pkg-config
    libsdl2-dev libsdl2-ttf-dev libsdl2-image-dev libsdl2-mixer-dev libfreetype-dev
    libgles-dev libegl-dev libgl1-mesa-dri libegl-mesa0
    libvorbis-dev libcurl4-openssl-dev libwebsockets-dev libssl-dev libpng-dev zlib1g-dev libminizip-dev
    libjsoncpp-dev rapidjson-dev libgtest-dev libgmock-dev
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

export CCACHE_DEPEND=1 CCACHE_NOHASHDIR=1 CCACHE_SLOPPINESS=pch_defines,time_macros
export CCACHE_INODECACHE=1 CCACHE_MAXSIZE=15G

# build NAME TARGET...: configures build/NAME, "release", "sanitize" or "phone", and builds the targets there.
build() {
    local name=$1 type=Release
    shift
    [ "$name" = sanitize ] && type=Debug
    local options=(-DCMAKE_BUILD_TYPE="$type" -DCMAKE_CXX_COMPILER=clang++ -DCMAKE_CXX_COMPILER_LAUNCHER="$root/tools/compile.sh"
                   -DVX_ONLY_TESTS="${VX_ONLY_TESTS:-}")
    [ "$name" = sanitize ] && options+=(-DVX_SANITIZE=ON)
    [ "$name" = phone ] && options+=(-DCMAKE_TOOLCHAIN_FILE="$root/tools/arm/phone.cmake")
    local configured="build/$name/options.txt"
    [ -f "$configured" ] || rm -rf "build/$name"
    if [ ! -f "$configured" ] || [ "$(<"$configured")" != "${options[*]}" ]; then
        cmake -S . -B "build/$name" -G Ninja "${options[@]}" >/dev/null
        echo "${options[*]}" >"$configured"
    fi
    cmake --build "build/$name" ${VX_JOBS:+-j "$VX_JOBS"} --target "$@"
}

# resources: makes what has changed of the game's root, build/game, which all builds share.
resources() {
    build release vxresources
    build/release/vxresources resources build/game
}
