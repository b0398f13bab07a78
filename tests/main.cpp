#include "game/core/BuiltInContent.h"

#include <gtest/gtest.h>

int main(int argc, char** argv) {
    testing::InitGoogleTest(&argc, argv);
    BuiltInContent::Open();
    return RUN_ALL_TESTS();
}
