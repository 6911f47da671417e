// Installs versions of the game's pictures and sounds, archive after archive: each is fetched, unpacked
// beside the installed files, and moved into its place.
//
// It may be cut off at any moment. Only whole files ever take an installed file's place, and an archive
// counts as installed once all of it is there; the next run goes on with the one after it.
#pragma once

#include "engine/Component.h"
#include "toolkit/DataRef.h"
#include "toolkit/DateTime.h"

#include <atomic>
#include <map>
#include <optional>
#include <string>
#include <vector>

namespace engine {
class HttpTransfer;
}

class AssetInstaller : public engine::Component {
public:
    // The versions as CNetwork::CheckAssetBundleVersion names them.
    void install(std::vector<Vel::DataRef> versions);

    bool isDone() const { return state_ == State::Done; }
    // Something could not be fetched, unpacked or stored. It stays so.
    bool hasFailed() const { return state_ == State::Failed; }

    // Of the version under way, from 0 to 1: half for fetching, half for unpacking.
    float progress() const;
    // Its number, from 1.
    int version() const { return std::max(version_, 1); }
    int versionCount() const { return int(versions_.size()); }

    void destroyed() override;

    REFLECT(AssetInstaller)

private:
    enum class State { Working, Done, Failed };
    enum class Placing { Running, Done, Failed };
    class Unpacking;

    engine::Routine installAll();
    engine::Routine installVersion(std::string id, std::string hash);
    engine::Routine fetch(std::string id, std::string zip);
    engine::Routine unpack(std::string id, std::string zip);
    // On the worker thread.
    bool placeFile(const std::string& name);
    void saveReleases() const;
    void finish(const std::string& id);

    State state_ = State::Working;
    std::vector<Vel::DataRef> versions_;
    int version_ = 0;
    std::string release_;                         // of the version under way
    Vel::DateTime releaseDate_;                   // the last one that was told
    std::map<std::string, std::string> releases_; // of each installed file

    std::optional<std::vector<std::string>> zips_; // still to be installed
    int zipCount_ = 0, fetched_ = 0, unpacked_ = 0;
    bool answered_ = false;
    int fileCount_ = 0; // in the archive at hand
    std::shared_ptr<engine::HttpTransfer> transfer_;
    std::shared_ptr<Unpacking> unpacking_;
    std::atomic<Placing> placing_ = Placing::Done;
};
