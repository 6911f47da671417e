#pragma once
#include "Settings.h"
#include <map>
#include <mutex>
#include <optional>

// The content host: serves a folder of bundles, one file a bundle at the path of its name, as password
// archives whose entries are named by digest.
class Contents {
public:
    Contents(const Settings& settings, std::filesystem::path bundles);

    // All versions, the newest last. There is one; changed bundles give it a new number.
    Json versions();
    // What lies under "AssetBundles/Android/", or nothing.
    std::optional<std::string> get(const std::string& path);
    // The picture in the bundle of a home banner, or nothing.
    std::optional<std::string> banner(const std::string& id);
    // The names of all single bundles.
    Json manifest();

private:
    using Files = std::map<std::string, std::filesystem::path>;

    const Settings& settings_;
    const std::filesystem::path folder_;
    std::mutex lock_;
    int64_t version_ = 0;
    Files files_;                               // by digest
    std::map<std::string, Files> archives_;     // by archive name
    std::map<std::string, std::string> packed_; // archives made so far

    void look();
    std::string digest(std::string name) const;
    std::string pack(const Files& files) const;
};
