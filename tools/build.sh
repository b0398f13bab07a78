# Used by ./play, ./serve, ./test and tools/test-sanitized.sh. Installs missing packages and builds the targets that are
# passed to `build`.
set -eu

# Runs apt-get, and waits while another one has a lock: Debian may be installing updates.
apt_get() {
    until { errors=$($as_root env LC_ALL=C DEBIAN_FRONTEND=noninteractive apt-get -qq "$@" 2>&1 >&3); } 3>&1; do
        case $errors in
        *"Could not get lock"*) echo "Waiting for another installation to finish" && sleep 10 ;;
        *) echo "$errors" >&2 && return 1 ;;
        esac
    done
}

install_missing() {
    wanted=$(cat tools/packages.txt ${more_packages:-})
    # Debian 12's default clang is too old, so it needs clang-16. Later releases have a newer one, under the plain name.
    grep -q ^12 /etc/debian_version || wanted=$(printf '%s\n' $wanted | sed 's/-16//')
    present=$(dpkg-query -W -f '${db:Status-Status} ${Package}\n' $wanted 2>/dev/null | sed -n 's/^installed //p')
    missing=$(printf '%s\n' $wanted | grep -vxF "$present" || true)
    [ -n "$missing" ] || return 0

    as_root=
    if [ "$(id -u)" -ne 0 ]; then
        as_root=sudo
        command -v sudo >/dev/null || { echo "Please install these packages first:" $missing >&2; exit 1; }
    fi
    echo "Installing" $missing
    apt_get update || true # the source that fails may have none of these packages
    apt_get install -y --no-install-recommends $missing
}

# Only runs one build at a time, because `./serve` and `./play` are often started together.
build() {
    preset=${preset:-release}
    mkdir -p build
    if [ ! -w build ]; then
        echo "Skipping the build, because only $(stat -c %U build) can build in this folder" >&2
        return
    fi
    (
        flock -n 9 || { echo "Waiting for another build in this folder"; flock 9; }
        # After `sudo ./play`, the checkout's owner must still be able to build.
        [ "$(id -u)" -ne 0 ] || trap 'chown -R --reference=. build' EXIT
        trap 'trap "" HUP INT TERM; exit 130' HUP INT TERM # or a signal would skip the EXIT trap
        install_missing
        # Configure again if a pull has changed the presets, or if CMake's full paths are no longer valid: this folder
        # was moved or copied, Debian was upgraded, or the compiler was removed, which may be long after the upgrade.
        made_for="$PWD, Debian $(cut -d. -f1 /etc/debian_version)"
        note=build/$preset/made-for ninja=build/$preset/build.ninja
        if [ ! $note -nt CMakePresets.json ] || [ "$(cat $note)" != "$made_for" ] || [ ! -e $ninja ] ||
            [ ! -x "$(sed -n 's/^CMAKE_CXX_COMPILER:[A-Z]*=//p' build/$preset/CMakeCache.txt)" ]; then
            rm -f $note $ninja # on a full disk, CMake succeeds without writing build.ninja
            cmake --preset $preset --fresh || exit # needed in ./serve, where `set -e` has no effect
            echo "$made_for" >$note
        fi
        # Clang refuses a precompiled header when a system update has replaced files that it includes. Ninja doesn't
        # notice, because packages install files with old dates.
        precompiled=build/$preset/CMakeFiles/engine.dir/cmake_pch.hxx.pch
        [ -z "$(find /usr/include /usr/lib/llvm-*/lib/clang -cnewer $precompiled -print -quit 2>/dev/null)" ] ||
            rm $precompiled
        cmake --build build/$preset --target "$@"
    ) 9>build/lock
}
