#!/bin/sh
# Builds the tests with the address and undefined-behaviour sanitizers, and runs them, or only those that match
# a pattern.
# Only ./test runs the tests that need PostgreSQL or a private desktop bus.
cd "$(dirname "$0")/.."
. tools/build.sh
preset=sanitized
more_packages=tools/test-packages.txt
build tests
export UBSAN_OPTIONS=print_stacktrace=1 ASAN_OPTIONS=detect_leaks=0 # objects that live until the end aren't leaks
export ASAN_SYMBOLIZER_PATH="$(command -v addr2line)" # clang's own symbolizer needs a package of 117 MB
exec build/sanitized/bin/tests --gtest_filter="${1:-*}-*/Postgres:*OnAPrivateBus*"
