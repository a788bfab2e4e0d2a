#include <gtest/gtest.h>
#include "engine/core/Type.h"

int main(int count, char** arguments) {
    testing::InitGoogleTest(&count, arguments);
    engine::Types::Complete();
    return RUN_ALL_TESTS();
}
