# Sourced by ./test --phone after tools/setup.sh: unpacks the project's libraries for ARM into
# build/arm-root. The system's own packages stay as they are.
install_packages qemu-user-static lld
arm=$root/build/arm-root
[ -f "$arm/unpacked" ] && return
mkdir -p "$arm"/apt/{lists,archives}/partial "$arm"/usr/{lib,include}
ln -sfn usr/lib "$arm/lib"
ln -sfn usr/include "$arm/include"
get() {
    apt-get -qq -o APT::Architecture=arm64 -o APT::Architectures=arm64 -o APT::Sandbox::User=root \
        -o Dir::State="$arm/apt" -o Dir::State::status=/dev/null -o Dir::Cache="$arm/apt" "$@"
}
get update
get install -y --no-install-recommends --download-only libstdc++-12-dev \
    $(printf '%s\n' "${packages[@]}" | grep -E '^lib|-dev$' | grep -v clang)
for package in "$arm"/apt/archives/*.deb; do
    dpkg-deb --fsys-tarfile "$package" | tar -xC "$arm" --keep-directory-symlink --transform='s,^/lib/[^/]*/,,'
done
touch "$arm/unpacked"
