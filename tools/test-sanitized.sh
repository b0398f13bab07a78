#!/bin/sh
# Builds the tests with the address and undefined-behaviour sanitizers, and runs them: all, or those of a pattern.
# PostgreSQL and a desktop's private bus are ./test's alone.
cd "$(dirname "$0")/.."
. tools/build.sh
preset=sanitized
more_packages=tools/test-packages.txt
build tests
export UBSAN_OPTIONS=print_stacktrace=1 ASAN_OPTIONS=detect_leaks=0 # what lives until the end isn't lost
export ASAN_SYMBOLIZER_PATH="$(command -v addr2line)" # clang's own reader of stacks is a package of 117 MB
exec build/sanitized/bin/tests --gtest_filter="${1:-*}-*/Postgres:*OnAPrivateBus*"
