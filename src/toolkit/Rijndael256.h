#pragma once

#include <array>
#include <cstdint>
#include <span>

namespace Vel {

// Rijndael with a key and blocks of 256 bits, chained block to block (CBC). This is not AES, whose blocks are
// half as long, yet its rounds are made of the same steps: where the processor has instructions for those,
// they are used.
class Rijndael256 {
public:
    using Block = std::array<std::uint8_t, 32>;
    enum class Rounds { BY_PROCESSOR, BY_TABLE };

    static Rounds fastest();

    explicit Rijndael256(const Block& key, Rounds rounds = fastest());

    // Both work in place, on whole blocks: the length must be a multiple of 32.
    void encrypt(const Block& iv, std::span<std::uint8_t> text) const;
    void decrypt(const Block& iv, std::span<std::uint8_t> text) const;

    static constexpr int ROUNDS = 14;
    using Columns = std::array<std::uint32_t, 8>; // a block as its columns, the first byte lowest
    using Schedule = std::array<Columns, ROUNDS + 1>;

private:
    Rounds rounds_;
    alignas(16) Schedule encryption_;
    alignas(16) Schedule decryption_;
};

} // namespace Vel
