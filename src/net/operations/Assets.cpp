// What the content host has: the versions of the game's pictures and sounds, their archives, and single
// bundles.
#include "engine/file/Preferences.h"
#include "engine/net/Http.h"
#include "net/CNetwork.h"
#include "net/NetResult.h"
#include "net/ZipManager.h"
#include "net/operations/JsonText.h"
#include "shell/scenes/CSceneManager.h"
#include "state/AssetFolder.h"
#include "state/CSave.h"
#include "toolkit/Log.h"

#include <algorithm>

using engine::HttpReply;
namespace Files = engine::Files;

namespace {

const std::string HOST_FOLDER = "AssetBundles/Android/";

// None when it is no archive of ours.
std::optional<int> countFiles(const Files::Path& zip) {
    // Stays empty when FileList throws, which guarded catches; an archive that opens but holds no
    // files gives 0 instead.
    std::optional<int> count;
    engine::guarded("archive", [&] { count = int(ZipManager::FileList(zip).size()); });
    return count;
}

} // namespace

void CNetwork::CheckAssetBundleVersion(
    ASSET_BUNDLE_TYPE checkType, Gives<std::vector<Vel::DataRef>> callback) {
    const Texts installed = CSave::I()->getAssetVersion();
    // Answered without a request, so the callback runs before this returns. Only the first
    // installed entry is looked at.
    if (checkType == ASSET_BUNDLE_TYPE::TUTORIAL) {
        if (!installed.empty() && installed.front() == "tutorial") return callback(NET_OK, {});
        return callback(NET_OK, {Vel::C::makeDict("id", "tutorial", "hash", "tutorial")});
    }
    ask("Initial/GetAssetBundle",
        {{"version", "0"}, {"versionArray", JsonText::list(installed)},
            {"checkType", engine::enumName(checkType)}},
        [installed, callback](int result, const Reply& reply) {
            auto missing = reply.List<Vel::DataRef>("assetVersionList").value_or(std::vector<Vel::DataRef>());
            // Null entries go, and so do versions that were installed when the question was sent.
            // The rest is then turned round: for a reply of A, B, C with B installed, the callback
            // gets C, A, and AssetInstaller works through them in that order.
            std::erase_if(missing, [&](const Vel::DataRef& version) {
                return !version || std::ranges::find(installed, version->String("id")) != installed.end();
            });
            std::ranges::reverse(missing);
            callback(result, missing);
        });
}

void CNetwork::CheckAssetBundleVersion_(ASSET_BUNDLE_TYPE, Gives<Texts, Text> callback) {
    engine::Http::send(
        {.url = NETWORK_URL() + "AssetBundles/Android.json"}, then([callback](const HttpReply& reply) {
            const Text manifest = reply.isOk() ? reply.body : "";
            const auto bundles = Vel::DataStore::fromJson(manifest);
            const auto known = Vel::DataStore::fromJson(engine::Preferences::getText("AssetBundle"));
            Texts missing;
            // Only names are compared: with a and b in the manifest and a in the stored one, b is
            // missing. Without a stored one, all are.
            if (bundles)
                for (const auto& [name, value] : *bundles)
                    if (!known || !known->contains(name)) missing.push_back(name);
            callback(NET_OK, missing, manifest);
        }));
}

void CNetwork::AssetBundleZipList(
    const Text& version, const Text& hash, engine::Callback<void(std::optional<Texts>)> callback) {
    engine::Http::send({.url = ASSET_BUNDLE_URL() + HOST_FOLDER + version + "/" + hash},
        then([callback](const HttpReply& reply) {
            // A failed request and an unreadable body count alike. The callback still runs then,
            // without a list, after the error has been shown.
            const auto names = reply.isOk() ? JsonText::texts(reply.body) : std::nullopt;
            if (!names) {
                Vel::C::LOG_E("AssetBundleZipList:error");
                if (auto* scenes = CSceneManager::I()) scenes->showErrorAndReturnToTitle();
            }
            callback(names);
        }));
}

std::shared_ptr<engine::HttpTransfer> CNetwork::downloadAssetZip(
    const Text& version, const Text& zipFileName, Gives<int> callback) {
    const Text place = version + "/" + zipFileName + ".zip";
    const auto file = Files::join(AssetFolder::temporary(), place);
    // Without a path there is no transfer: the callback has already run when the caller gets the
    // null.
    if (!file) {
        callback(0, 0);
        return nullptr;
    }
    // AssetInstaller::unpack forms this same path to find the archive, so the two must change
    // together.
    return engine::Http::send({.url = ASSET_BUNDLE_URL() + HOST_FOLDER + place, .file = *file},
        then([file, callback](const HttpReply& reply) {
            if (!reply.isOk()) Vel::C::LOG_E(file->string() + ": " + reply.error);
            // Success takes both a complete download and a readable list: 12 files give (1, 12), a
            // broken archive (0, 0), and an empty one (1, 0).
            const auto count = reply.isOk() ? countFiles(*file) : std::nullopt;
            callback(count.has_value(), count.value_or(0));
        }));
}

// The name ends in "_" and the bundle's version, which the installed file does without.
void CNetwork::downloadAsset(const Text& name, Done callback) {
    // The last underscore counts: "ui_home_12" is fetched under that name but stored at the place
    // of "ui_home". Without an underscore nothing is fetched, and the callback gets 0.
    const size_t tag = name.rfind('_');
    const auto file = tag == Text::npos ? std::nullopt : AssetFolder::place(name.substr(0, tag));
    if (!file) return callback(0);
    engine::Http::send({.url = ASSET_BUNDLE_URL() + HOST_FOLDER + name, .file = *file},
        then([callback](const HttpReply& reply) { callback(reply.isOk()); }));
}
