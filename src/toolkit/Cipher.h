#pragma once

#include <string>
#include <string_view>

// The cipher of requests, replies and what is kept on the device. Keys and initialisation vectors are 32
// characters long; others throw. All of these may be called from any thread.
namespace CMSG {

// The ciphered text as Base64. Text is filled up with NUL characters to whole blocks of 32 bytes.
std::string EncryptAES256(std::string_view key, std::string_view iv, std::string_view text);

// The deciphered text, with the NUL characters that filled it up. Text that cannot be deciphered gives a
// reply that reports it: {"success":-989 }.
std::string DecryptAES256(std::string_view key, std::string_view iv, std::string_view text);

// Unpacks gzip data that is written as Base64, whatever blanks stand in between. Any other text comes back
// unchanged.
std::string StringGZipDecompress(std::string_view text);

} // namespace CMSG

namespace Vel {

// A key with its initialisation vector, under which one kind of JSON text is stored or sent.
struct Seal {
    std::string key, iv;

    std::string close(std::string_view json) const { return CMSG::EncryptAES256(key, iv, json); }
    std::string open(std::string_view sealed) const; // without the NUL characters that filled it up
};

} // namespace Vel
