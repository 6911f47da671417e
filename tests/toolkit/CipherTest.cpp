/*
 * Checks the 256-bit block cipher against mcrypt, and then the string functions built around it:
 * Base64, filling up with NUL characters and unpacking gzip. Enciphered texts travel as Base64, so
 * a failure can arise in either layer. Bad data is answered with a value, while a key of the wrong
 * length throws.
 */
#include "toolkit/Cipher.h"
#include "toolkit/Base64.h"
#include "toolkit/Rijndael256.h"

#include <gtest/gtest.h>
#include <mcrypt.h>
#include <zlib.h>

using Vel::Rijndael256;

namespace {

// Both are 32 characters long, because the block of this cipher is as long as its key.
const std::string KEY = "0123456789abcdefghijklmnopqrstuv", IV = "ABCDEFGHIJKLMNOPQRSTUVWXYZ012345";
const std::string FAILURE = "{\"success\":-989 }";

Rijndael256::Block block(const std::string& text) {
    Rijndael256::Block bytes;
    std::copy(text.begin(), text.end(), bytes.begin());
    return bytes;
}

// Adding 16 to the window bits makes zlib write a gzip header and trailer. The 100 spare bytes
// leave room for them and for text that does not shrink, so that a single deflate call can finish.
std::string gzip(std::string text) {
    std::string stream(text.size() + 100, '\0');
    z_stream zip{};
    deflateInit2(&zip, 9, Z_DEFLATED, 16 + MAX_WBITS, 9, Z_DEFAULT_STRATEGY);
    zip.next_in = reinterpret_cast<Bytef*>(text.data()), zip.avail_in = text.size();
    zip.next_out = reinterpret_cast<Bytef*>(stream.data()), zip.avail_out = stream.size();
    deflate(&zip, Z_FINISH);
    stream.resize(zip.total_out);
    deflateEnd(&zip);
    return stream;
}

} // namespace

TEST(Cipher, AgreesWithTheReferenceLibrary) {
    // Eleven whole blocks, so no filling up is involved, and the chaining from block to block is
    // tested as well.
    std::vector<std::uint8_t> plain(32 * 11);
    for (std::size_t i = 0; i < plain.size(); ++i) plain[i] = static_cast<std::uint8_t>(i * i + 7 * i);
    // mcrypt enciphers in place, so it works on a copy and the plain bytes remain for the
    // comparison after decrypting.
    std::vector<std::uint8_t> expected = plain;
    MCRYPT reference =
        mcrypt_module_open(const_cast<char*>("rijndael-256"), nullptr, const_cast<char*>("cbc"), nullptr);
    ASSERT_TRUE(reference != MCRYPT_FAILED);
    mcrypt_generic_init(reference, const_cast<char*>(KEY.data()), 32, const_cast<char*>(IV.data()));
    mcrypt_generic(reference, expected.data(), static_cast<int>(expected.size()));
    mcrypt_generic_end(reference);

    const Rijndael256 cipher(block(KEY));
    std::vector<std::uint8_t> text = plain;
    cipher.encrypt(block(IV), text);
    EXPECT_EQ(text, expected);
    cipher.decrypt(block(IV), text);
    EXPECT_EQ(text, plain);
}

TEST(Cipher, FillsUpWithNulCharacters) {
    // 5 characters fill up to 32 bytes, which are 44 in Base64; 33 become 64 bytes and 88. A text
    // of exactly 32 gets no further block, and an empty one stays empty. DecryptAES256 leaves the
    // NUL characters on, Seal::open takes them off.
    const struct {
        std::size_t plain, ciphered, back;
    } cases[] = {{0, 0, 0}, {5, 44, 32}, {32, 44, 32}, {33, 88, 64}};
    for (const auto& [plain, ciphered, back] : cases) {
        const std::string text(plain, 'x');
        const std::string sealed = CMSG::EncryptAES256(KEY, IV, text);
        EXPECT_EQ(sealed.size(), ciphered);
        EXPECT_EQ(CMSG::DecryptAES256(KEY, IV, sealed), text + std::string(back - plain, '\0'));
        EXPECT_EQ((Vel::Seal{KEY, IV}.open(sealed)), text);
    }
}

TEST(Cipher, ReportsWhatCannotBeDeciphered) {
    // 31 bytes are valid Base64 but no whole block.
    EXPECT_EQ(CMSG::DecryptAES256(KEY, IV, Vel::encodeBase64(std::string(31, 'x'))), FAILURE);
    EXPECT_EQ(CMSG::DecryptAES256(KEY, IV, "no Base64!"), FAILURE);
    EXPECT_THROW(CMSG::DecryptAES256("short", IV, ""), std::invalid_argument);
}

TEST(Cipher, TakesOnlyWholeBase64) {
    // Bytes without a value mean refused, which differs from the empty text that deciphers to
    // nothing. Spaces and line breaks are skipped anywhere, but padding must be complete and must
    // come last.
    const struct {
        const char* text;
        std::optional<std::string> bytes;
    } cases[] = {{"", ""}, {"Zm9v", "foo"}, {"Zm8=", "fo"}, {"Zg==\r\n", "f"}, {" Zm\n9v", "foo"},
        {"Zm9", {}}, {"Z===", {}}, {"Zm=v", {}}, {"Zg==Zm9v", {}}, {"Zm9v----", {}}, {"Zm9!", {}}};
    for (const auto& [text, bytes] : cases) EXPECT_EQ(Vel::decodeBase64(text), bytes) << text;
}

TEST(Cipher, UnpacksOnlyWhatIsPacked) {
    std::string text = "\xEF\xBB\xBF{\"名前\":\"";
    for (int i = 0; i < 5000; ++i) text += std::to_string(i * i);
    const std::string stream = gzip(text);
    std::string packed = Vel::encodeBase64(stream);
    packed.insert(10, "\r\n ");
    // Line breaks within and NUL characters after the Base64 do no harm, and the three bytes of
    // the byte order mark are left out of the result.
    EXPECT_EQ(CMSG::StringGZipDecompress(packed + std::string(9, '\0')), text.substr(3));

    std::string understated = stream; // the length in the trailer is checked, not trusted
    // The trailer ends in the length, lowest byte first. The text has 35,388 bytes, and clearing
    // the second byte leaves a claim of 60.
    understated[understated.size() - 3] = 0;
    const std::string cut = Vel::encodeBase64(stream.substr(0, stream.size() - 20));
    // What cannot be unpacked comes back unchanged, so plain JSON passes through.
    for (const std::string& other : {FAILURE, std::string("{\"a\":1}"), cut, Vel::encodeBase64(understated)})
        EXPECT_EQ(CMSG::StringGZipDecompress(other), other);
}
