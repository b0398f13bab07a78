#include "engine/text/Unicode.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Unicode, MarksInvalidBytes) {
    const std::pair<std::string_view, std::u32string_view> cases[] = {
        {"Zo\xc3\xab \xe4\xb8\xad \xf0\x9f\x98\x80", U"Zo\u00eb \u4e2d \U0001f600"},
        {"a\xff"
         "b",
         U"a\ufffd"
         U"b"}, // can't begin a character
        {"a\x80"
         "b",
         U"a\ufffd"
         U"b"},                      // the middle of a character
        {"a\xe4\xb8", U"a\ufffd"},   // cut off at the end
        {"\xc3(", U"\ufffd("},       // cut off by the next character
        {"\xc0\xaf", U"\ufffd"},     // longer than necessary
        {"\xed\xa0\x80", U"\ufffd"}, // half a surrogate pair
    };
    for (const auto& [bytes, letters] : cases) EXPECT_TRUE(unicode::Decode(bytes) == letters) << bytes;
    EXPECT_EQ(unicode::Encode(cases[0].second), cases[0].first);
}
