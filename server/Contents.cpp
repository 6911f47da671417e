/*
 * Indexes a folder of bundles under digests and hands them out singly or as encrypted zip
 * archives. Each public method takes the lock and then calls look(), which rebuilds the index when
 * the folder has changed; look() and pack() take no lock themselves and count on the caller's.
 * get() packs an archive when it is first asked for and keeps the bytes until the next rebuild.
 * The version number ties it all together: it stands in archive names, in the manifest and in the
 * paths that get() accepts.
 */
#include "Contents.h"
#include "Clock.h"
#include "Secret.h"
#include <chrono>
#include <cstring>
#include <fstream>
#include <openssl/hmac.h>
#include <sstream>
#include <zip.h>

static std::string readFile(const std::filesystem::path& file) {
    std::stringstream text;
    text << std::ifstream(file, std::ios::binary).rdbuf();
    return text.str();
}

Contents::Contents(const Settings& settings, std::filesystem::path bundles)
    : settings_(settings), folder_(std::move(bundles)) {}

std::string Contents::digest(std::string name) const {
    // Lower case first, so that a bundle is found however its name is capitalised.
    for (char& c : name) c = char(std::tolower(c));
    unsigned char bytes[32];
    HMAC(EVP_sha256(), settings_.digestKey.data(), int(settings_.digestKey.size()),
        reinterpret_cast<const unsigned char*>(name.data()), name.size(), bytes, nullptr);
    return upperHex(bytes, sizeof bytes);
}

// Looks at the folder anew. Archives hold about four megabytes each, so that a download shows its progress.
// Their names are never used again: a player whose download was cut off skips those that are installed.
void Contents::look() {
    constexpr size_t archiveSize = 4 << 20;
    // At least 1, while version_ starts at 0: the first look therefore passes the check below even
    // when the folder is empty or absent.
    int64_t newest = 1;
    std::map<std::string, std::filesystem::path> names;
    if (std::filesystem::exists(folder_))
        for (auto& file : std::filesystem::recursive_directory_iterator(folder_)) {
            if (!file.is_regular_file()) continue;
            auto changed = std::chrono::file_clock::to_sys(file.last_write_time()).time_since_epoch();
            newest =
                std::max<int64_t>(newest, std::chrono::duration_cast<std::chrono::seconds>(changed).count());
            names[file.path().lexically_relative(folder_).generic_string()] = file.path();
        }
    // While the newest change and the number of files stay the same, the index and the packed
    // archives are kept.
    if (newest == version_ && names.size() == files_.size()) return;
    version_ = newest;
    files_.clear(), archives_.clear(), packed_.clear();
    // Starting full makes the first file open an archive. An archive closes only after it has
    // reached the limit: files of 3, 2 and 1 MiB give one archive with the first two and another
    // with the third.
    size_t size = archiveSize, number = 0;
    std::string archive;
    for (auto& [name, file] : names) {
        if (size >= archiveSize) {
            archive = "assets_" + std::to_string(version_) + "_" + std::to_string(++number);
            size = 0;
        }
        size += std::filesystem::file_size(file);
        files_[digest(name)] = archives_[archive][digest(name)] = file;
    }
}

Json Contents::versions() {
    std::lock_guard guard(lock_);
    look();
    Json entry, list = Json::array();
    entry["id"] = std::to_string(version_);
    entry["hash"] = "list";
    // File times are in UTC, but dateText() expects seconds already moved to Japan time.
    entry["release"] = dateText(version_ + 9 * 3600);
    if (!files_.empty()) list.add(entry);
    return list;
}

// A bundle is a word of eight letters, the length of its index, the index and the assets' bytes.
std::optional<std::string> Contents::banner(const std::string& id) {
    std::lock_guard guard(lock_);
    look();
    auto file = files_.find(digest("images/home/banner/" + id));
    if (file == files_.end()) return {};
    std::string bundle = readFile(file->second);
    uint32_t length;
    std::memcpy(&length, bundle.data() + 8, sizeof length);
    Json index = Json::parse(std::string_view(bundle).substr(12, length));
    auto& asset = index["assets"].items().at(0);
    // The asset's offset counts from the end of the index, which itself begins at byte 12, after
    // the word and the four bytes of length. With an index of 100 bytes, offset 0 is byte 112 of
    // the bundle.
    return bundle.substr(12 + length + asset["at"].number(), asset["size"].number());
}

Json Contents::manifest() {
    std::lock_guard guard(lock_);
    look();
    Json names = Json::object();
    for (auto& [name, file] : files_)
        names[name + "_" + std::to_string(version_)] = int(std::filesystem::file_size(file));
    return names;
}

std::optional<std::string> Contents::get(const std::string& path) {
    std::lock_guard guard(lock_);
    look();
    auto slash = path.find('/');
    if (slash == std::string::npos) {
        // Cuts off the version that manifest() has appended; the digest before it is the key.
        auto file = files_.find(path.substr(0, path.rfind('_')));
        return file == files_.end() ? std::nullopt : std::optional(readFile(file->second));
    }
    // The first-play tutorial gets the same archives under its own name.
    std::string id = path.substr(0, slash), name = path.substr(slash + 1);
    if (id != std::to_string(version_) && id != "tutorial") return std::nullopt;
    if (name == "list" || name == "tutorial") {
        Json list = Json::array();
        for (auto& [archive, contents] : archives_) list.add(archive);
        return list.write();
    }
    // The assignment inside the condition strips ".zip", so the lines below use the bare archive
    // name. The suffix is tested first, which keeps the subtraction from going below zero.
    if (!name.ends_with(".zip") || !archives_.contains(name = name.substr(0, name.size() - 4)))
        return std::nullopt;
    if (!packed_.contains(name)) packed_[name] = pack(archives_[name]);
    return packed_[name];
}

std::string Contents::pack(const Files& contents) const {
    zip_error_t error;
    zip_source_t* target = zip_source_buffer_create(nullptr, 0, 0, &error);
    zip_t* archive = zip_open_from_source(target, ZIP_TRUNCATE, &error);
    // zip_close() gives up the archive's hold on the buffer; this extra one keeps the bytes
    // readable until zip_source_free() below.
    zip_source_keep(target);
    for (auto& [name, file] : contents) {
        auto index = zip_file_add(
            archive, name.c_str(), zip_source_file(archive, file.c_str(), 0, -1), ZIP_FL_ENC_UTF_8);
        zip_set_file_compression(archive, index, ZIP_CM_STORE, 0);
        zip_file_set_encryption(archive, index, ZIP_EM_AES_256, settings_.archivePassword.c_str());
    }
    // The files are read and encrypted only here, so one that can't be read shows up as a failure
    // of this call.
    if (zip_close(archive)) throw std::runtime_error(zip_strerror(archive));
    zip_stat_t size;
    zip_source_stat(target, &size);
    std::string bytes(size.size, 0);
    zip_source_open(target);
    zip_source_read(target, bytes.data(), bytes.size());
    zip_source_close(target);
    zip_source_free(target);
    return bytes;
}
