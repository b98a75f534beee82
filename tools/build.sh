# The functions that ./run and ./test share: packages, configuring and building.

root=$(dirname "$(dirname "$(readlink -f "${BASH_SOURCE[0]}")")")

packages=(
    g++ cmake ninja-build ccache                          # build the program
    qt6-base-dev libxcb1-dev libxcb-randr0-dev            # windows
    libasound2-dev                                        # MIDI
    fonts-roboto-unhinted python3 python3-fonttools       # lettering
)
need_tests=OFF

# Call it before building more than the program.
prepare_tests() {
    packages+=(libgtest-dev libgmock-dev libbenchmark-dev xvfb xauth)
    need_tests=ON
}

fail() {
    echo "$*" >&2
    exit 1
}

as_root() {
    if ((EUID)); then type sudo &>/dev/null && sudo "$@"; else "$@"; fi
}

missing_packages() {
    local installed package
    installed=$(dpkg-query --show --showformat '${db:Status-Status} ${Package}\n' "${packages[@]}" 2>/dev/null)
    for package in "${packages[@]}"; do
        grep -qxF "installed $package" <<<"$installed" || echo "$package"
    done
}

install_packages() {
    local missing log="$root/build/packages.log"
    mapfile -t missing < <(missing_packages)
    ((${#missing[@]})) || return 0

    echo "The editor is built on this computer. Installing the Debian packages that this takes: ${missing[*]}" >&2
    as_root true ||
        fail "Only the administrator can install them. If that is you, this does it:" \
            "su - -c 'apt-get update; apt-get install --no-install-recommends ${missing[*]}'"
    as_root apt-get update &>"$log"
    as_root env DEBIAN_FRONTEND=noninteractive apt-get install --yes --no-install-recommends \
        -o DPkg::Lock::Timeout=300 "${missing[@]}" &>>"$log" ||
        fail "The packages could not be installed; is there a network connection? Details are in $log"
}

# Installs the missing packages. Without apt, it only checks for the tools. The user has to install what Debian's
# packages of these names contain.
prepare_tools() {
    if type apt-get dpkg-query &>/dev/null; then
        install_packages
        return
    fi
    local tool
    for tool in g++ cmake ninja ccache python3; do
        type "$tool" &>/dev/null || fail "$tool is missing. Please install what Debian calls: ${packages[*]}"
    done
}

# ccache compiles nothing if it can't write into its folder.
has_cache() {
    local folder
    folder=$(ccache --get-config cache_dir)
    mkdir -p "$folder" 2>/dev/null && [[ -w $folder ]]
}

# Whether the folder can be built as it is configured. Ninja notices changed build files by itself, but neither new
# presets nor a new place of the whole folder. If only the program has been built, the tests may be missing.
is_configured() {
    [[ $1/build.ninja -nt $root/CMakePresets.json ]] &&
        grep -qsxF "CMAKE_HOME_DIRECTORY:INTERNAL=$root" "$1/CMakeCache.txt" &&
        { [[ $need_tests == OFF ]] || grep -qsxF "NEED_TESTS:BOOL=ON" "$1/CMakeCache.txt"; }
}

configure() {
    local preset=$1 folder=$2 free
    free=$(df --output=avail -BM "$root/build" | tail -n 1 | tr -dc 0-9)
    [[ -e $folder ]] || ((free > 2000)) ||
        fail "There is no room on the disk: building the editor takes up to 2000 MB, and $free MB are free."
    cmake --fresh --preset "$preset" -D NEED_TESTS=$need_tests >"$folder.log" 2>&1 ||
        fail "The build could not be prepared; $folder.log tells why. It takes what Debian calls: ${packages[*]}"
}

# build PRESET GIGABYTES [TARGET]: GIGABYTES is the memory that one compiler needs. Without a target, everything is
# built.
build() {
    local preset=$1 folder="$root/build/$1" jobs memory
    [[ $root != *[][\"\;\$\\\#\=\*\?\|\<\>]* ]] ||
        fail "The editor cannot be built in $root: please rename the folder, so that its name has none of" \
            "\" ; \$ \\ # = * ? [ ] | < >"
    # A build with sudo would leave files that the owner of the folder can't replace.
    [[ -z ${SUDO_USER-} || -O $root ]] ||
        fail "Please start this without sudo. It asks for your password when it needs it."
    { mkdir -p "$root/build" && exec 9>"$folder.lock"; } 2>/dev/null || {
        [[ -z $(find "$root/build" ! -user "$(id -un)" -print -quit 2>/dev/null) ]] ||
            fail "The editor cannot be built: files in $root/build belong to somebody else. This makes them yours:" \
                "sudo chown -R $(id -un) ${root@Q}/build"
        fail "The editor cannot be built: $root/build cannot be written to."
    }
    flock --nonblock 9 || { echo "Waiting for another build to end." >&2 && flock 9; }

    prepare_tools
    has_cache || export CCACHE_DISABLE=1
    memory=$(awk '/MemAvailable/ { print int($2 / 1024 / 1024) }' /proc/meminfo)
    jobs=$((memory / $2 < 1 ? 1 : memory / $2))
    jobs=$((jobs < $(nproc) ? jobs : $(nproc)))

    cd "$root" || exit
    is_configured "$folder" || configure "$preset" "$folder"
    cmake --build "$folder" --parallel "$jobs" --target "${3-all}" ||
        fail "The editor could not be built; the reason stands above."
    exec 9>&- # otherwise, the program would keep the next build waiting
}
