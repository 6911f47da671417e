// What a phone offers its apps beside screen, touch and sound. This machine has no such services: what is
// asked of them is kept in the data folder and told in the log.
#pragma once

#include "engine/Event.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine::Device {

// --- local notifications ---

struct Notification {
    int64_t due; // in milliseconds since 1970
    std::string title, text;
};

// Shown after so many seconds, whether the app still runs or not.
void schedule(int seconds, std::string text, std::string title);
void cancelNotifications();
std::vector<Notification> notifications();

// --- push messages ---

// The topics that the device hears; both keep until changed.
void subscribe(std::string_view topic);
void unsubscribe(std::string_view topic);
std::vector<std::string> topics();

// The device has got its registration token; asked for by the first subscription of a run.
extern Event<> tokenReceived;
// A message came, from this sender.
extern Event<const std::string&> messageReceived;

// --- attribution ---

struct AttributionEvent {
    std::string token;
    double revenue = 0; // none when 0
    std::string currency = {};
    std::string transactionId = {};
};

void track(const AttributionEvent& event);

// --- clipboard and browser ---

void copyText(const std::string& text);

// Opens a web page outside of the app. Other addresses than those of http and https are refused.
bool openInBrowser(const std::string& url);

} // namespace engine::Device
