# Shared by ./play and ./test: installs what is missing and builds.

cd "$(dirname "${BASH_SOURCE[0]}")/.."

say() { printf '%s\n' "$*" >&2; }
stop() { say "$*"; exit 1; }

# What packages.txt names and this machine lacks, by Debian's own packages.
install_missing() {
    command -v dpkg-query apt-get > /dev/null ||
        { say "This isn't Debian: the packages of packages.txt must be there already."; return; }
    local installed missing package
    installed=" $(dpkg-query -W -f '${db:Status-Status}:${Package} ' 2> /dev/null) "
    missing=()
    while read -r package; do
        [[ $installed == *" installed:$package "* ]] && continue
        [[ $package == npm ]] && command -v npm > /dev/null && continue
        missing+=("$package")
    done < packages.txt
    ((${#missing[@]})) || return 0

    local as=()
    if ((EUID != 0)); then
        command -v sudo > /dev/null || stop "Please install these first: ${missing[*]}"
        as=(sudo)
    fi
    say "Installing ${missing[*]}"
    "${as[@]}" apt-get update -q >&2
    "${as[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -yq --no-install-recommends "${missing[@]}" >&2 ||
        stop "The packages could not be installed."
}

# build FOLDER TARGET [CMAKE OPTIONS]: shows its progress.
build() {
    local folder=$1 target=$2
    shift 2
    [[ -f $folder/build.ninja ]] || cmake -G Ninja -S . -B "$folder" "$@" >&2 || stop "The build could not be prepared."
    [[ -f $folder/.ninja_log ]] || say "The first build takes some minutes, later ones seconds."
    (cd "$folder" && NINJA_STATUS='[%f/%t] ' ninja "$target") >&2 || stop "The build failed."
}
