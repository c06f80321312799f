# Sourced by ./run and ./test: installs what packages.txt names and is missing, then configures.
cd "$(dirname "${BASH_SOURCE[0]}")/.."

missing=$(grep -v '^#' packages.txt | while read -r package; do
    dpkg-query -W -f='${Status}' "$package" 2>/dev/null | grep -q '^install ok installed' || echo "$package"
done)

if [ -n "$missing" ]; then
    if [ "$(id -u)" = 0 ]; then
        asRoot=()
    elif command -v sudo >/dev/null; then
        asRoot=(sudo)
    else
        echo "These packages are missing, and installing them needs root or sudo:" $missing >&2
        exit 1
    fi
    echo "Installing" $missing
    if ! { "${asRoot[@]}" apt-get update -qq &&
           "${asRoot[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -qq -y --no-install-recommends $missing >/dev/null; }; then
        echo "The packages could not be installed. Is this Debian 12 with its package sources in reach?" >&2
        exit 1
    fi
fi

# With this the desktop itself asks for the person's password before money moves. Without it the game does, so nobody has
# to give the superuser's password for it.
policy=/usr/share/polkit-1/actions/diamondel.policy
if [ -d "$(dirname "$policy")" ] && ! cmp -s Resources/Diamondel/diamondel.policy "$policy"; then
    $([ "$(id -u)" = 0 ] || echo sudo -n) install -m 644 Resources/Diamondel/diamondel.policy "$policy" 2>/dev/null || true
fi

# The compiler's cache lives in the home folder. Where nothing can be written there, it moves in with the build.
cache=$(ccache --get-config cache_dir 2>/dev/null || true)
mkdir -p "$cache" 2>/dev/null && [ -w "$cache" ] || export CCACHE_DIR="$PWD/build/ccache"

build() { # preset, then targets
    local preset=$1; shift
    cmake --preset "$preset" >/dev/null && cmake --build "$(buildFolder "$preset")" ${@:+--target "$@"}
}

buildFolder() { [ "$1" = release ] && echo build || echo "build/$1"; }
