# Sourced by play and check: prepare PRESET TARGET installs the packages that are missing, then builds the target in
# build/PRESET. Any failure ends the script with a one-line message.

root=$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd)

fail() {
    echo "$(basename "$0"): $*" >&2
    exit 1
}

install_missing_packages() {
    local wanted missing as_root=
    wanted=$(sed 's/#.*//' "$root/packages.txt")
    command -v apt-get >/dev/null || fail "this needs Debian 12 or 13: its packages (packages.txt) are not to be had here"
    missing=$(comm -23 <(printf '%s\n' $wanted | sort) \
        <(dpkg-query -W -f '${db:Status-Status} ${Package}\n' $wanted 2>/dev/null | sed -n 's/^installed //p' | sort))
    [ -n "$missing" ] || return 0

    if [ "$(id -u)" != 0 ]; then
        command -v sudo >/dev/null || fail "please install as root, then start again:" $missing
        as_root=sudo
    fi
    echo "Installing from Debian:" $missing
    $as_root apt-get update -q || echo "The list of packages may be old."
    $as_root env DEBIAN_FRONTEND=noninteractive apt-get install -q -y --no-install-recommends \
        -o DPkg::Lock::Timeout=300 $missing </dev/null || fail "the packages could not be installed"
}

prepare() {
    local build=$root/build/$1
    install_missing_packages
    # If the project has been moved, its old build is of no use.
    grep -qsxF "CMAKE_HOME_DIRECTORY:INTERNAL=$root" "$build/CMakeCache.txt" || rm -rf "$build"
    if [ ! -e "$build/build.ninja" ] || [ "$root/CMakePresets.json" -nt "$build/build.ninja" ]; then
        echo "Configuring $build"
        (cd "$root" && cmake --preset "$1" >/dev/null) || fail "configuring failed"
    fi
    NINJA_STATUS="[%p, %f of %t] " ninja -C "$build" "$2" || fail "the build failed"
    # In each frame the game visits thousands of objects. On large pages the processor finds them sooner.
    [ "$1" != play ] || export GLIBC_TUNABLES=glibc.malloc.hugetlb=1
}
