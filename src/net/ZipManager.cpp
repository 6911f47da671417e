/*
 * Unpacks, packs and lists zip archives with libzip, and turns texts into hexadecimal digests with
 * OpenSSL. Extract and Compress go through run, which turns an exception that stops the work into
 * a failure under the archive's name and then tells the end; in an unpacking, a bad entry costs
 * only itself. FileList has no such net and throws to its caller. createZip opens the archive for
 * all three and sets the password there, so entries need none of their own.
 */
#include "net/ZipManager.h"

#include "engine/file/Files.h"
#include "engine/file/Settings.h"

#include <memory>
#include <openssl/evp.h>
#include <openssl/params.h>
#include <regex>
#include <span>
#include <stdexcept>
#include <zip.h>

namespace Files = engine::Files;

namespace {

struct Close {
    void operator()(zip_t* archive) const { zip_discard(archive); }
    void operator()(zip_file_t* file) const { zip_fclose(file); }
};
using Archive = std::unique_ptr<zip_t, Close>;
using Entry = std::unique_ptr<zip_file_t, Close>;

// Does not return null: either the archive is open and has its password, or this throws.
Archive createZip(const std::filesystem::path& file, int flags = ZIP_RDONLY) {
    int code = 0;
    Archive archive(zip_open(file.c_str(), flags, &code));
    if (archive &&
        zip_set_default_password(archive.get(), engine::Settings::text("archivePassword").c_str()) == 0)
        return archive;
    zip_error_t error;
    zip_error_init_with_code(&error, code);
    const std::string reason = zip_error_strerror(&error);
    zip_error_fini(&error);
    throw std::runtime_error(file.string() + ": " + reason);
}

// A zip marks a folder by the slash at the end of its name. Unpacking and FileList both judge by
// this, so their numbers of files can be compared.
bool isFolder(std::string_view name) {
    return name.ends_with('/');
}

void extractFile(
    IZipManagerInterface& events, zip_t* archive, const zip_stat_t& entry, const Files::Path& folder) {
    const std::string name = entry.name;
    const auto target = Files::join(folder, name);
    if (!target) throw std::runtime_error("it leads out of the folder");
    const Entry source(zip_fopen_index(archive, entry.index, 0));
    if (!source) throw std::runtime_error(zip_strerror(archive));

    Files::Incoming file(*target);
    std::string piece(1 << 16, '\0');
    uint64_t done = 0;
    // Zero ends the loop, but a negative size enters it and throws. Reading on to the zero
    // matters: libzip compares the checksum only at the entry's end, and reports a mismatch as a
    // failed read.
    while (const zip_int64_t size = zip_fread(source.get(), piece.data(), piece.size())) {
        if (size < 0) throw std::runtime_error(zip_file_strerror(source.get()));
        if (!file.add({piece.data(), size_t(size)})) throw std::runtime_error("it cannot be written");
        events.ZipProgress(name, done += uint64_t(size), entry.size);
        // checkSize added up the declared sizes. This holds each entry to its own, so one that
        // lies runs over by one piece, 65536 bytes, at most.
        if (done > entry.size) throw std::runtime_error("it is longer than it says");
    }
    if (!file.completeUnsettled()) throw std::runtime_error("it cannot be written");
}

// An archive of a few megabytes can hold enough to fill any disk.
void checkSize(zip_t* archive, const Files::Path& zipFile, const Files::Path& folder) {
    double size = 0; // no sum of lies is too large for it
    zip_stat_t entry;
    for (zip_int64_t i = 0; i < zip_get_num_entries(archive, 0); ++i)
        if (zip_stat_index(archive, zip_uint64_t(i), 0, &entry) == 0) size += double(entry.size);
    // The measure is the archive's own size: one of 3 MB may declare 300 MB, but not a byte more.
    if (size > 100 * double(file_size(zipFile)))
        throw std::runtime_error("it unpacks to more than any of ours");
    if (!Files::hasRoom(folder, size)) throw std::runtime_error("there is no room for what it holds");
}

void extractAll(IZipManagerInterface& events, const Files::Path& zipFile, const Files::Path& folder) {
    const Archive archive = createZip(zipFile);
    // Before any file is written and outside the loop's try, so a failure here ends the whole work
    // instead of one entry's.
    checkSize(archive.get(), zipFile, folder);
    for (zip_int64_t i = 0; i < zip_get_num_entries(archive.get(), 0); ++i) {
        zip_stat_t entry;
        const bool known = zip_stat_index(archive.get(), zip_uint64_t(i), 0, &entry) == 0 && entry.name;
        const std::string name = known ? entry.name : std::to_string(i);
        try {
            if (!known) throw std::runtime_error(zip_strerror(archive.get()));
            if (isFolder(name)) {
                events.ZipProcessDirectory(name);
                continue;
            }
            events.ZipProcessFile(name);
            extractFile(events, archive.get(), entry, folder);
            events.ZipCompletedFile(name);
        } catch (const std::exception& error) {
            events.ZipFileFailure(name, error.what());
        }
    }
    // Once for all the files, which were completed unsettled. So a failure may still be told after
    // each file was told as completed.
    if (!Files::settle(folder)) throw std::runtime_error("what it held may not last");
}

void compressAll(IZipManagerInterface& events, const Files::Path& zipFile, const Files::Path& folder,
    const std::string& filter) {
    // Comes first: a malformed filter throws here, before an existing archive is opened to be
    // truncated.
    const std::regex wanted(filter);
    Archive archive = createZip(zipFile, ZIP_CREATE | ZIP_TRUNCATE);
    std::vector<std::string> names;
    for (const Files::Path& file : Files::list(folder)) {
        const std::string name = file.lexically_relative(folder).generic_string();
        // A match anywhere in the relative path is enough: "png" takes both "png/a.txt" and
        // "b.png".
        if (!std::regex_search(name, wanted)) continue;
        events.ZipProcessFile(name);
        // This only names the file. Its content is read in zip_close, so it must stay there until
        // then.
        zip_source_t* source = zip_source_file(archive.get(), file.c_str(), 0, -1);
        const zip_int64_t index = zip_file_add(archive.get(), name.c_str(), source, ZIP_FL_ENC_UTF_8);
        if (index < 0 ||
            zip_file_set_encryption(archive.get(), zip_uint64_t(index), ZIP_EM_AES_256, nullptr) != 0)
            throw std::runtime_error(zip_strerror(archive.get()));
        names.push_back(name);
    }
    if (zip_close(archive.get()) != 0)
        throw std::runtime_error(zip_strerror(archive.get())); // writes them all
    // A successful zip_close has freed the archive, and Close would free it again. After a failed
    // one it is still ours, and Close discards it.
    archive.release();
    for (const std::string& name : names) events.ZipCompletedFile(name);
}

// What stops the whole work is a failure too, and the end is always told.
template <class Work>
void run(IZipManagerInterface& events, const Files::Path& zipFile, Work&& work) {
    try {
        work();
    } catch (const std::exception& error) {
        events.ZipFileFailure(zipFile.filename().string(), error.what());
    }
    events.ZipEndedProcess();
}

std::string upperHex(std::span<const unsigned char> bytes) {
    constexpr char digits[] = "0123456789ABCDEF";
    std::string text;
    for (const unsigned char byte : bytes) text += {digits[byte >> 4], digits[byte & 15]};
    return text;
}

struct Free {
    void operator()(EVP_MAC_CTX* digest) const { EVP_MAC_CTX_free(digest); }
};
using Digest = std::unique_ptr<EVP_MAC_CTX, Free>;

// The library would look for its algorithms anew with each text, which takes longer than the digest itself.
Digest keyedDigest() {
    EVP_MAC* const kind = EVP_MAC_fetch(nullptr, "HMAC", nullptr);
    Digest digest(EVP_MAC_CTX_new(kind));
    EVP_MAC_free(kind);
    char name[] = "SHA256";
    const OSSL_PARAM settings[] = {
        OSSL_PARAM_construct_utf8_string("digest", name, 0), OSSL_PARAM_construct_end()};
    const std::string& key = engine::Settings::text("digestKey");
    EVP_MAC_init(digest.get(), reinterpret_cast<const unsigned char*>(key.data()), key.size(), settings);
    return digest;
}

} // namespace

void ZipManager::Extract(IZipManagerInterface& events, const Path& zipFile, const Path& folder) {
    run(events, zipFile, [&] { extractAll(events, zipFile, folder); });
}

void ZipManager::Compress(
    IZipManagerInterface& events, const Path& zipFile, const Path& folder, const std::string& filter) {
    run(events, zipFile, [&] { compressAll(events, zipFile, folder, filter); });
}

std::vector<std::string> ZipManager::FileList(const Path& zipFile) {
    const Archive archive = createZip(zipFile);
    std::vector<std::string> names;
    for (zip_int64_t i = 0; i < zip_get_num_entries(archive.get(), 0); ++i)
        if (const char* name = zip_get_name(archive.get(), zip_uint64_t(i), 0); name && !isFolder(name))
            names.emplace_back(name);
    return names;
}

std::string ZipManager::GetSHA256(std::string_view text) {
    // Made by the first call, even if several threads come at once, and only read afterwards. Each
    // call works on a copy, so no lock is needed; a later change of the key's setting has no
    // effect.
    static const Digest keyed = keyedDigest();
    const Digest digest(EVP_MAC_CTX_dup(keyed.get()));
    // An HMAC with SHA-256 has 32 bytes, thus 64 letters. It depends on the key, so a plain
    // SHA-256 of the text differs.
    unsigned char bytes[32];
    size_t size = 0;
    EVP_MAC_update(digest.get(), reinterpret_cast<const unsigned char*>(text.data()), text.size());
    EVP_MAC_final(digest.get(), bytes, &size, sizeof bytes);
    return upperHex(bytes);
}

std::string ZipManager::GetHashString(std::string_view text, const EVP_MD* algorithm) {
    unsigned char bytes[EVP_MAX_MD_SIZE];
    unsigned int size = 0;
    EVP_Digest(text.data(), text.size(), bytes, &size, algorithm, nullptr);
    // Only the first bytes are filled, as many as size says: 20 for SHA-1, thus 40 letters.
    return upperHex({bytes, size});
}
