#pragma once
#include "Json.h"

// What client and server share: keys, passwords, names. Both read it from resources/settings.json.
struct Settings {
    std::string envelopeKey, iv, keyTemplate, fallbackIdentity, archivePassword, digestKey;

    explicit Settings(const Json& file)
        : envelopeKey(file["envelopeKey"].text()), iv(file["iv"].text()),
          keyTemplate(file["keyTemplate"].text()), fallbackIdentity(file["fallbackIdentity"].text()),
          archivePassword(file["archivePassword"].text()), digestKey(file["digestKey"].text()) {}
};
