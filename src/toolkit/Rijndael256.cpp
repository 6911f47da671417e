#include "toolkit/Rijndael256.h"

#include <bit>
#include <cstring>
#include <stdexcept>
#include <utility>

#ifdef __x86_64__
#include <immintrin.h>
#endif

namespace Vel {

namespace {

using Columns = Rijndael256::Columns;
using Schedule = Rijndael256::Schedule;

// ---- Tables

constexpr std::uint8_t doubled(std::uint8_t x) {
    return static_cast<std::uint8_t>(x << 1 ^ (x & 0x80 ? 0x1B : 0));
}

constexpr std::uint8_t times(std::uint8_t x, int factor) {
    std::uint8_t product = 0;
    for (; factor; factor >>= 1, x = doubled(x)) product ^= factor & 1 ? x : 0;
    return product;
}

constexpr std::uint32_t column(std::uint8_t a, std::uint8_t b, std::uint8_t c, std::uint8_t d) {
    return a | b << 8 | c << 16 | static_cast<std::uint32_t>(d) << 24;
}

// One direction of the cipher: the byte substitution, the same with the mixing of a column built in, and how
// many columns to the right each row's bytes are taken from.
struct Direction {
    std::array<std::uint8_t, 256> substitute;
    std::array<std::uint32_t, 256> mixed;
    std::array<int, 4> shift;
};

constexpr std::pair<Direction, Direction> makeDirections() {
    Direction forth{.shift = {0, 1, 3, 4}};
    Direction back{.shift = {0, 7, 5, 4}};
    std::uint8_t x = 1, inverse = 1; // x runs through all powers of 3, its inverse through those of 1/3
    do {
        x ^= doubled(x);
        inverse ^= inverse << 1;
        inverse ^= inverse << 2;
        inverse ^= inverse << 4;
        if (inverse & 0x80) inverse ^= 0x09;
        forth.substitute[x] = inverse ^ std::rotl(inverse, 1) ^ std::rotl(inverse, 2) ^
                              std::rotl(inverse, 3) ^ std::rotl(inverse, 4) ^ 0x63;
    } while (x != 1);
    forth.substitute[0] = 0x63;
    for (int i = 0; i < 256; ++i) back.substitute[forth.substitute[i]] = static_cast<std::uint8_t>(i);
    for (int i = 0; i < 256; ++i) {
        const std::uint8_t s = forth.substitute[i], b = back.substitute[i];
        forth.mixed[i] = column(times(s, 2), s, s, times(s, 3));
        back.mixed[i] = column(times(b, 14), times(b, 9), times(b, 13), times(b, 11));
    }
    return {forth, back};
}

constexpr auto DIRECTIONS = makeDirections();
constexpr const Direction& FORTH = DIRECTIONS.first;
constexpr const Direction& BACK = DIRECTIONS.second;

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
        next[0] = last[0] ^ substituteWord(std::rotr(last[7], 8)) ^ constant;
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
        if (round == 0 || round == keys.size() - 1) continue;
        for (std::uint32_t& word : inverse[round]) {
            std::uint32_t unmixed = 0;
            for (int row = 0; row < 4; ++row)
                unmixed ^= std::rotl(BACK.mixed[FORTH.substitute[byteOf(word, row)]], 8 * row);
            word = unmixed;
        }
    }
    return inverse;
}

// ---- Rounds by table

void mix(Columns& block, const Columns& other) {
    for (std::size_t i = 0; i < block.size(); ++i) block[i] ^= other[i];
}

Columns transform(Columns block, const Direction& way, const Schedule& keys) {
    const auto byte = [&](int i, int row) { return byteOf(block[(i + way.shift[row]) % 8], row); };
    mix(block, keys[0]);
    for (int round = 1; round <= Rijndael256::ROUNDS; ++round) {
        Columns next = keys[round];
        for (int i = 0; i < 8; ++i) {
            for (int row = 0; row < 4; ++row) {
                next[i] ^= round < Rijndael256::ROUNDS
                               ? std::rotl(way.mixed[byte(i, row)], 8 * row)
                               : static_cast<std::uint32_t>(way.substitute[byte(i, row)]) << 8 * row;
            }
        }
        block = next;
    }
    return block;
}

void encryptByTable(const Schedule& keys, const Rijndael256::Block& iv, std::span<std::uint8_t> text) {
    Columns chain = load(iv.data());
    for (std::size_t at = 0; at < text.size(); at += 32) {
        mix(chain, load(&text[at]));
        chain = transform(chain, FORTH, keys);
        store(chain, &text[at]);
    }
}

void decryptByTable(const Schedule& keys, const Rijndael256::Block& iv, std::span<std::uint8_t> text) {
    Columns chain = load(iv.data());
    for (std::size_t at = 0; at < text.size(); at += 32) {
        const Columns ciphered = load(&text[at]);
        Columns plain = transform(ciphered, BACK, keys);
        mix(plain, chain);
        store(plain, &text[at]);
        chain = ciphered;
    }
}

// ---- Rounds by the processor

#ifdef __x86_64__
#define WITH_AES __attribute__((target("aes,avx")))

// An AES instruction does a round on half a block, but shifts the rows as a block of four columns wants it.
// So before each round the bytes are put where that shift takes them to their right places: first swapped
// between the halves
// (`other` marks the bytes to take from the other half), then moved within each half.
struct Arrangement {
    alignas(16) std::array<std::uint8_t, 16> other{};
    alignas(16) std::array<std::uint8_t, 16> from{};
};

constexpr Arrangement arrange(const Direction& way, int step) {
    Arrangement result;
    for (int i = 0; i < 4; ++i) {
        for (int row = 0; row < 4; ++row) {
            const int source = (i + way.shift[row]) % 8;
            const int place = (i + row * step + 4) % 4;
            result.from[4 * place + row] = static_cast<std::uint8_t>(4 * (source % 4) + row);
            result.other[4 * (source % 4) + row] = source < 4 ? 0 : 0xFF;
        }
    }
    return result;
}

constexpr Arrangement ENCRYPTING = arrange(FORTH, 1);
constexpr Arrangement DECRYPTING = arrange(BACK, 3);

__m128i half(const void* bytes, int index) {
    return _mm_loadu_si128(static_cast<const __m128i*>(bytes) + index);
}

struct Halves {
    __m128i low, high;
};

WITH_AES inline Halves load2(const void* bytes) {
    return {half(bytes, 0), half(bytes, 1)};
}

WITH_AES inline void store2(Halves block, void* bytes) {
    _mm_storeu_si128(static_cast<__m128i*>(bytes), block.low);
    _mm_storeu_si128(static_cast<__m128i*>(bytes) + 1, block.high);
}

WITH_AES inline Halves mix2(Halves a, Halves b) {
    return {_mm_xor_si128(a.low, b.low), _mm_xor_si128(a.high, b.high)};
}

WITH_AES inline Halves rearrange(Halves block, __m128i other, __m128i from) {
    return {_mm_shuffle_epi8(_mm_blendv_epi8(block.low, block.high, other), from),
        _mm_shuffle_epi8(_mm_blendv_epi8(block.high, block.low, other), from)};
}

WITH_AES void encryptByProcessor(
    const Schedule& keys, const Rijndael256::Block& iv, std::span<std::uint8_t> text) {
    const __m128i other = half(ENCRYPTING.other.data(), 0), from = half(ENCRYPTING.from.data(), 0);
    Halves chain = load2(iv.data());
    for (std::size_t at = 0; at < text.size(); at += 32) {
        chain = mix2(mix2(chain, load2(&text[at])), load2(&keys[0]));
        for (int round = 1; round < Rijndael256::ROUNDS; ++round) {
            const Halves key = load2(&keys[round]), block = rearrange(chain, other, from);
            chain = {_mm_aesenc_si128(block.low, key.low), _mm_aesenc_si128(block.high, key.high)};
        }
        const Halves key = load2(&keys[Rijndael256::ROUNDS]), block = rearrange(chain, other, from);
        chain = {_mm_aesenclast_si128(block.low, key.low), _mm_aesenclast_si128(block.high, key.high)};
        store2(chain, &text[at]);
    }
}

// Deciphers COUNT blocks side by side: they do not wait for each other, so the processor overlaps their
// rounds.
template <int COUNT>
WITH_AES inline Halves decryptSome(const Schedule& keys, Halves chain, std::uint8_t* text) {
    const __m128i other = half(DECRYPTING.other.data(), 0), from = half(DECRYPTING.from.data(), 0);
    Halves ciphered[COUNT], blocks[COUNT];
    for (int i = 0; i < COUNT; ++i) {
        ciphered[i] = load2(text + 32 * i);
        blocks[i] = mix2(ciphered[i], load2(&keys[0]));
    }
    for (int round = 1; round < Rijndael256::ROUNDS; ++round) {
        const Halves key = load2(&keys[round]);
        for (Halves& block : blocks) {
            block = rearrange(block, other, from);
            block = {_mm_aesdec_si128(block.low, key.low), _mm_aesdec_si128(block.high, key.high)};
        }
    }
    const Halves key = load2(&keys[Rijndael256::ROUNDS]);
    for (int i = 0; i < COUNT; ++i) {
        Halves block = rearrange(blocks[i], other, from);
        block = {_mm_aesdeclast_si128(block.low, key.low), _mm_aesdeclast_si128(block.high, key.high)};
        store2(mix2(block, i == 0 ? chain : ciphered[i - 1]), text + 32 * i);
    }
    return ciphered[COUNT - 1];
}

WITH_AES void decryptByProcessor(
    const Schedule& keys, const Rijndael256::Block& iv, std::span<std::uint8_t> text) {
    constexpr int TOGETHER = 8;
    Halves chain = load2(iv.data());
    std::size_t at = 0;
    for (; at + 32 * TOGETHER <= text.size(); at += 32 * TOGETHER)
        chain = decryptSome<TOGETHER>(keys, chain, &text[at]);
    for (; at < text.size(); at += 32) chain = decryptSome<1>(keys, chain, &text[at]);
}

bool processorHasRounds() {
    return __builtin_cpu_supports("aes") && __builtin_cpu_supports("avx");
}

#else

constexpr auto encryptByProcessor = encryptByTable;
constexpr auto decryptByProcessor = decryptByTable;
bool processorHasRounds() {
    return false;
}

#endif

void requireBlocks(std::span<std::uint8_t> text) {
    if (text.size() % 32 != 0) throw std::invalid_argument("not a whole number of cipher blocks");
}

} // namespace

Rijndael256::Rounds Rijndael256::fastest() {
    static const bool has = processorHasRounds();
    return has ? Rounds::BY_PROCESSOR : Rounds::BY_TABLE;
}

Rijndael256::Rijndael256(const Block& key, Rounds rounds)
    : rounds_(rounds), encryption_(expand(key)), decryption_(invert(encryption_)) {}

void Rijndael256::encrypt(const Block& iv, std::span<std::uint8_t> text) const {
    requireBlocks(text);
    (rounds_ == Rounds::BY_PROCESSOR ? encryptByProcessor : encryptByTable)(encryption_, iv, text);
}

void Rijndael256::decrypt(const Block& iv, std::span<std::uint8_t> text) const {
    requireBlocks(text);
    (rounds_ == Rounds::BY_PROCESSOR ? decryptByProcessor : decryptByTable)(decryption_, iv, text);
}

} // namespace Vel
