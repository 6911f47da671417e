#pragma once
#include <string>

std::string randomText(std::string_view letters, int count);
// What is kept of a password: nobody can read the password from it.
std::string secretDigest(const std::string& password, const std::string& salt);
std::string upperHex(const unsigned char* bytes, int count);
