/*
 * Enciphers and deciphers text in place with Rijndael for 256-bit blocks and keys, chained as CBC.
 * The constructor expands the key into one schedule per direction, and transform runs the same
 * round code for both, steered by the FORTH and BACK tables that are built at compile time. A
 * block is eight words, one per column, with the first row in the lowest byte. Nothing is padded
 * here, so the caller must bring a multiple of 32 bytes.
 */
#include "toolkit/Rijndael256.h"

#include <bit>
#include <stdexcept>

namespace Vel {

namespace {

using Columns = Rijndael256::Columns;
using Schedule = Rijndael256::Schedule;

// ---- Tables

constexpr std::uint8_t doubled(std::uint8_t x) {
    // Doubling in the field GF(2^8): a bit that falls out at the top is folded back with 0x1B, so
    // 0x40 gives 0x80 and 0x80 gives 0x1B.
    return static_cast<std::uint8_t>(x << 1 ^ (x & 0x80 ? 0x1B : 0));
}

constexpr std::uint8_t times(std::uint8_t x, int factor) {
    std::uint8_t product = 0;
    // Adds up, by XOR, the doublings of x that the bits of factor pick: 11 takes 8x, 2x and x.
    for (; factor; factor >>= 1, x = doubled(x)) product ^= factor & 1 ? x : 0;
    return product;
}

constexpr std::uint32_t column(std::uint8_t a, std::uint8_t b, std::uint8_t c, std::uint8_t d) {
    return a | b << 8 | c << 16 | static_cast<std::uint32_t>(d) << 24;
}

using Substitution = std::array<std::uint8_t, 256>;

// One direction of the cipher.
struct Direction {
    Substitution substitute;
    std::array<std::uint32_t, 256> mixed{}; // what a byte of the first row adds to its column
    std::array<int, 4> shift; // how many columns to the right the bytes of each row are taken from

    constexpr Direction(const Substitution& substitute, std::array<int, 4> factors, std::array<int, 4> shift)
        : substitute(substitute), shift(shift) {
        for (int i = 0; i < 256; ++i) {
            const std::uint8_t s = substitute[i];
            mixed[i] = column(
                times(s, factors[0]), times(s, factors[1]), times(s, factors[2]), times(s, factors[3]));
        }
    }
};

constexpr Substitution makeSubstitution() {
    // Zero has no inverse and is never reached by the loop, so its entry is set here.
    Substitution substitute{0x63};
    std::uint8_t x = 1, inverse = 1; // x runs through all powers of 3, its inverse through those of 1/3
    do {
        // Times 3, while the lines below divide by 3, so x and inverse always multiply to 1. The
        // first step gives 3 and 0xF6.
        x ^= doubled(x);
        inverse ^= inverse << 1;
        inverse ^= inverse << 2;
        inverse ^= inverse << 4;
        if (inverse & 0x80) inverse ^= 0x09;
        substitute[x] = inverse ^ std::rotl(inverse, 1) ^ std::rotl(inverse, 2) ^ std::rotl(inverse, 3) ^
                        std::rotl(inverse, 4) ^ 0x63;
    } while (x != 1);
    return substitute;
}

constexpr Substitution reversed(const Substitution& substitute) {
    Substitution back{};
    for (int i = 0; i < 256; ++i) back[substitute[i]] = static_cast<std::uint8_t>(i);
    return back;
}

constexpr Direction FORTH(makeSubstitution(), {2, 1, 1, 3}, {0, 1, 3, 4});
// Each shift complements the one in FORTH to a multiple of 8 (1 and 7, 3 and 5, 4 and 4), which
// brings every byte back to its column.
constexpr Direction BACK(reversed(FORTH.substitute), {14, 9, 13, 11}, {0, 7, 5, 4});

std::uint8_t byteOf(std::uint32_t word, int row) {
    return static_cast<std::uint8_t>(word >> 8 * row);
}

// ---- Keys

std::uint32_t substituteWord(std::uint32_t word) {
    return column(FORTH.substitute[byteOf(word, 0)], FORTH.substitute[byteOf(word, 1)],
        FORTH.substitute[byteOf(word, 2)], FORTH.substitute[byteOf(word, 3)]);
}

Columns load(const std::uint8_t* bytes) {
    Columns block;
    for (std::uint32_t& word : block) {
        word = column(bytes[0], bytes[1], bytes[2], bytes[3]);
        bytes += 4;
    }
    return block;
}

void store(const Columns& block, std::uint8_t* bytes) {
    for (const std::uint32_t word : block)
        for (int row = 0; row < 4; ++row) *bytes++ = byteOf(word, row);
}

Schedule expand(const Rijndael256::Block& key) {
    Schedule keys;
    keys[0] = load(key.data());
    std::uint8_t constant = 1;
    for (std::size_t round = 1; round < keys.size(); ++round) {
        const Columns& last = keys[round - 1];
        Columns& next = keys[round];
        // The rotation moves each byte up one row, and the constant touches the first row only.
        next[0] = last[0] ^ substituteWord(std::rotr(last[7], 8)) ^ constant;
        // Keys of 256 bits get a second substitution halfway, at word 4, without rotation or
        // constant.
        for (int i = 1; i < 8; ++i) next[i] = last[i] ^ (i == 4 ? substituteWord(next[3]) : next[i - 1]);
        constant = doubled(constant);
    }
    return keys;
}

// The same keys for deciphering: last first, the inner ones with their columns unmixed.
Schedule invert(const Schedule& keys) {
    Schedule inverse;
    for (std::size_t round = 0; round < keys.size(); ++round) {
        inverse[round] = keys[keys.size() - 1 - round];
        // The outer two keys are added where no mixing takes place, so they stay as they are.
        if (round == 0 || round == keys.size() - 1) continue;
        for (std::uint32_t& word : inverse[round]) {
            // BACK.mixed undoes the substitution before it mixes. Substituting forth first cancels
            // that and leaves the inverse mixing alone.
            std::uint32_t unmixed = 0;
            for (int row = 0; row < 4; ++row)
                unmixed ^= std::rotl(BACK.mixed[FORTH.substitute[byteOf(word, row)]], 8 * row);
            word = unmixed;
        }
    }
    return inverse;
}

// ---- Rounds

void mix(Columns& block, const Columns& other) {
    for (std::size_t i = 0; i < block.size(); ++i) block[i] ^= other[i];
}

template <const Direction& way>
Columns transform(Columns block, const Schedule& keys) {
    // In FORTH, row 2 of column 6 comes from column (6 + 3) % 8 = 1.
    const auto byte = [&](int i, int row) { return byteOf(block[(i + way.shift[row]) % 8], row); };
    // The mixing matrix repeats itself, turned by one row per column, so one table serves all four
    // rows by rotation.
    const auto mixed = [&](int i, int row) { return std::rotl(way.mixed[byte(i, row)], 8 * row); };
    const auto substituted = [&](int i, int row) { return way.substitute[byte(i, row)]; };

    mix(block, keys[0]);
    for (int round = 1; round < Rijndael256::ROUNDS; ++round) {
        // A block of its own, since each new column still needs four columns of the old one.
        Columns next = keys[round];
#pragma GCC unroll 8 // four times as quick
        for (int i = 0; i < 8; ++i) next[i] ^= mixed(i, 0) ^ mixed(i, 1) ^ mixed(i, 2) ^ mixed(i, 3);
        block = next;
    }
    // The last round has no mixing, hence the plain substitution.
    Columns last = keys[Rijndael256::ROUNDS];
    for (int i = 0; i < 8; ++i)
        last[i] ^= column(substituted(i, 0), substituted(i, 1), substituted(i, 2), substituted(i, 3));
    return last;
}

void requireBlocks(std::span<std::uint8_t> text) {
    if (text.size() % 32 != 0) throw std::invalid_argument("not a whole number of cipher blocks");
}

} // namespace

// The second schedule is made from the first, so encryption_ has to be initialised before
// decryption_.
Rijndael256::Rijndael256(const Block& key) : encryption_(expand(key)), decryption_(invert(encryption_)) {}

void Rijndael256::encrypt(const Block& iv, std::span<std::uint8_t> text) const {
    // Throws before any byte is changed.
    requireBlocks(text);
    Columns chain = load(iv.data());
    for (std::size_t at = 0; at < text.size(); at += 32) {
        mix(chain, load(&text[at]));
        chain = transform<FORTH>(chain, encryption_);
        store(chain, &text[at]);
    }
}

void Rijndael256::decrypt(const Block& iv, std::span<std::uint8_t> text) const {
    requireBlocks(text);
    Columns chain = load(iv.data());
    for (std::size_t at = 0; at < text.size(); at += 32) {
        // Copied before store overwrites it, because the next block is chained to the ciphered
        // text.
        const Columns ciphered = load(&text[at]);
        Columns plain = transform<BACK>(ciphered, decryption_);
        mix(plain, chain);
        store(plain, &text[at]);
        chain = ciphered;
    }
}

} // namespace Vel
