#!/bin/sh
# postgres.sh start|stop LINK: starts or stops a temporary PostgreSQL for the tests. It listens on no port, only in a
# folder of its own. LINK points to this folder while it runs, so several can run side by side.
set -eu
link=$2
programs=$(pg_config --bindir)
[ -x "$programs/initdb" ] || { echo "PostgreSQL isn't installed. ./test installs it." >&2; exit 1; }

as_owner() {
    if [ "$(id -u)" -eq 0 ]; then runuser -u postgres -- "$@"; else "$@"; fi
}

cd /
# Stop the database that LINK points to, and remove it. An interrupted run may have left it.
if folder=$(readlink "$link"); then
    [ ! -e "$folder/data/postmaster.pid" ] || as_owner "$programs/pg_ctl" -s -D "$folder/data" -m immediate stop || true
    case $folder in */korvane-postgres-*) rm -rf "$folder" ;; esac
    rm "$link"
fi
[ "$1" = start ] || exit 0

folder=$(mktemp -d -t korvane-postgres-XXXXXX)
ln -s "$folder" "$link"
[ "$(id -u)" -ne 0 ] || chown postgres "$folder"
as_owner "$programs/initdb" -D "$folder/data" -U korvane -A trust -E UTF8 --no-locale --no-sync >/dev/null
as_owner "$programs/pg_ctl" -s -D "$folder/data" -l "$folder/log" -o "-c listen_addresses= -k $folder" -w start
