// Repeats the inputs with which the fuzzer has found faults.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <iterator>

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size);

TEST(Fuzzing, KnownBadInputsAreHarmless) {
    int cases = 0;
    for (const auto& one : std::filesystem::directory_iterator("tests/fuzz/cases")) {
        std::ifstream in(one.path(), std::ios::binary);
        std::string bytes(std::istreambuf_iterator<char>(in), {});
        EXPECT_EQ(
            LLVMFuzzerTestOneInput(reinterpret_cast<const std::uint8_t*>(bytes.data()), bytes.size()), 0);
        ++cases;
    }
    EXPECT_GT(cases, 0);
}
