// How requests and replies travel: each one ciphered under a key of its own, whose ingredients go along in an
// envelope under a key that the client shares with the game server. May be used from any thread.
#pragma once

#include "toolkit/DataRef.h"

#include <optional>
#include <string>
#include <string_view>

namespace Envelope {

// The two fields of a posted form.
struct Sealed {
    std::string g; // the body
    std::string c; // the ingredients of its key
};

Sealed seal(std::string_view body, std::string_view identity, std::string_view cue);

// The decoded reply. One that does not decode, whatever the reason, gives undecodable().
Vel::DataRef open(const std::string& reply);
Vel::DataRef undecodable(); // {"success":-989}

// A new cue: 32 digits by chance, from 0 to 31 each. Main thread only.
std::string C_();

// The key that the server derives too: the template, with characters of the identity at the places that the
// cue names. None when the cue names a place or a character that does not exist.
std::optional<std::string> EK(std::string_view uuid, std::string_view cue);

// A digit from 0 to 35 and its character; -1 for any other character.
char GetNumberFromDigit(int digit);
int GetDigitFromNumber(char num);

} // namespace Envelope
