# For ./play, ./test and ./serve: installs what is missing and builds the targets that the arguments name.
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
    # Debian 12 has clang 16 beside its own, which is too old. A later release has a later one, by the plain name.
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
    apt_get update || true # what fails may be a source that has none of these
    apt_get install -y --no-install-recommends $missing
}

# One at a time: `./serve` and `./play` are often started together.
build() {
    preset=${preset:-release}
    mkdir -p build
    if [ ! -w build ]; then
        echo "Only $(stat -c %U build) can build in this folder" >&2
        return
    fi
    (
        flock -n 9 || { echo "Waiting for another build in this folder"; flock 9; }
        # After `sudo ./play`, whose checkout it is can build again.
        [ "$(id -u)" -ne 0 ] || trap 'chown -R --reference=. build' EXIT
        trap 'trap "" HUP INT TERM; exit 130' HUP INT TERM # or this shell would skip that
        install_missing
        # Anew also after a pull that changed the presets, and where CMake's full paths no longer hold: this folder was
        # moved or copied, Debian upgraded, or the compiler removed, which may be long after the upgrade.
        made_for="$PWD, Debian $(cut -d. -f1 /etc/debian_version)"
        note=build/$preset/made-for ninja=build/$preset/build.ninja
        if [ ! $note -nt CMakePresets.json ] || [ "$(cat $note)" != "$made_for" ] || [ ! -e $ninja ] ||
            [ ! -x "$(sed -n 's/^CMAKE_CXX_COMPILER:[A-Z]*=//p' build/$preset/CMakeCache.txt)" ]; then
            rm -f $note $ninja # on a full disk CMake succeeds without writing this one
            cmake --preset $preset --fresh || exit # also where `set -e` doesn't hold: in ./serve
            echo "$made_for" >$note
        fi
        # Clang refuses a precompiled header once a system update has touched what it includes. Ninja sees no change, for
        # packages bring files with old dates.
        precompiled=build/$preset/CMakeFiles/engine.dir/cmake_pch.hxx.pch
        [ -z "$(find /usr/include /usr/lib/llvm-*/lib/clang -cnewer $precompiled -print -quit 2>/dev/null)" ] ||
            rm $precompiled
        cmake --build build/$preset --target "$@"
    ) 9>build/lock
}
