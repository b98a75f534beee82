# What ./run and ./test have in common: packages, configuring and building.

root=$(dirname "$(dirname "$(readlink -f "${BASH_SOURCE[0]}")")")

packages=(
    g++ cmake ninja-build ccache                          # build the program
    qt6-base-dev libxcb1-dev libxcb-randr0-dev            # windows
    libasound2-dev                                        # MIDI
    fonts-roboto-unhinted python3 python3-fonttools       # lettering
    libgtest-dev libgmock-dev libbenchmark-dev xvfb xauth # tests
)

fail() {
    echo "$*" >&2
    exit 1
}

missing_packages() {
    local installed package
    installed=$(dpkg-query --show --showformat '${db:Status-Status} ${Package}\n' "${packages[@]}" 2>/dev/null)
    for package in "${packages[@]}"; do
        grep -qxF "installed $package" <<<"$installed" || echo "$package"
    done
}

install_packages() {
    local missing log="$root/build/packages.log" as_root=()
    mapfile -t missing < <(missing_packages)
    ((${#missing[@]})) || return 0

    if ((EUID)); then
        type sudo &>/dev/null || fail "Please have an administrator install these packages: ${missing[*]}"
        as_root=(sudo)
    fi
    echo "The editor is built on this computer. That needs some Debian packages, which are now installed: ${missing[*]}" >&2
    "${as_root[@]}" apt-get update &>"$log"
    "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install --yes --no-install-recommends \
        -o DPkg::Lock::Timeout=300 "${missing[@]}" &>>"$log" ||
        fail "The packages could not be installed; is there a network connection? Details are in $log"
}

# On systems without apt, people install what Debian's packages of these names hold.
prepare_tools() {
    mkdir -p "$root/build" 2>/dev/null || fail "The editor cannot be built: $root cannot be written to."
    if type apt-get dpkg-query &>/dev/null; then
        install_packages
        return
    fi
    local tool
    for tool in g++ cmake ninja ccache python3; do
        type "$tool" &>/dev/null || fail "$tool is missing. Please install what Debian calls: ${packages[*]}"
    done
}

# build PRESET GIGABYTES: a compiler needs that much memory
build() {
    local preset=$1 folder="$root/build/$1" free jobs memory
    prepare_tools
    free=$(df --output=avail -BM "$root/build" | tail -n 1 | tr -dc 0-9)
    ((free > 500)) || fail "There is no room on the disk: building the editor needs 500 MB, and $free MB are free."

    memory=$(awk '/MemAvailable/ { print int($2 / 1024 / 1024) }' /proc/meminfo)
    jobs=$((memory / $2 < 1 ? 1 : memory / $2))
    jobs=$((jobs < $(nproc) ? jobs : $(nproc)))

    cd "$root" || exit
    # Ninja configures again by itself when a build file has changed.
    if [[ ! -e $folder/build.ninja ]]; then
        cmake --preset "$preset" >"$folder.log" 2>&1 || fail "The build could not be prepared. Details are in $folder.log"
    fi
    cmake --build "$folder" --parallel "$jobs" || fail "The editor could not be built; the reason stands above."
}
