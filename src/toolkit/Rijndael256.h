#pragma once

#include <array>
#include <cstdint>
#include <span>

namespace Vel {

// Rijndael with a key and blocks of 256 bits, chained block to block (CBC). This is not AES, whose blocks are
// half as long. One library has it, libmcrypt, but nobody maintains that any more: it only serves to check this.
class Rijndael256 {
public:
    using Block = std::array<std::uint8_t, 32>;

    explicit Rijndael256(const Block& key);

    // Both work in place, on whole blocks: the length must be a multiple of 32.
    void encrypt(const Block& iv, std::span<std::uint8_t> text) const;
    void decrypt(const Block& iv, std::span<std::uint8_t> text) const;

    static constexpr int ROUNDS = 14;
    using Columns = std::array<std::uint32_t, 8>; // a block as its columns, the first byte lowest
    using Schedule = std::array<Columns, ROUNDS + 1>;

private:
    Schedule encryption_, decryption_;
};

} // namespace Vel
