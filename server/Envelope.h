#pragma once
#include "Settings.h"

// The ciphered form of requests and replies. Each carries the ingredients of its own key: an identity and a
// cue.
class Envelope {
public:
    explicit Envelope(const Settings& settings) : settings_(settings) {}

    struct Request {
        std::string identity;
        Json body;
    };
    // Opens a posted form; throws when it can't be deciphered.
    Request open(const std::string& body, const std::string& key) const;
    std::string seal(const std::string& identity, const std::string& payload) const;

private:
    const Settings& settings_;

    std::string requestKey(const std::string& identity, const std::string& cue) const;
    std::string encipher(const std::string& key, std::string text) const;
    std::string decipher(const std::string& key, const std::string& base64) const;
};
