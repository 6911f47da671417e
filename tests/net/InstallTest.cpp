// Installing from a content host that fails in every way, and going on after it.
#include "net/download/AssetInstaller.h"

#include "engine/World.h"
#include "engine/file/Settings.h"
#include "engine/net/Http.h"
#include "engine/thread/Background.h"
#include "net/CNetwork.h"
#include "net/ZipManager.h"
#include "state/AssetFolder.h"
#include "state/CSave.h"
#include "support/Host.h"
#include "support/InstallBundle.h"
#include "support/SmallDisk.h"
#include "support/Wave.h"
#include "toolkit/Base64.h"

#include <gtest/gtest.h>
#include <zip.h>

using namespace engine;
using Texts = std::vector<std::string>;

namespace {

std::function<void()> onSettling; // what is written before is safe from a power cut

struct InstallTest : testing::Test {
    // The device's files go into a folder below this one, so a test can see whether something was
    // written beside them.
    const Files::Path folder = Files::Path(testing::TempDir()) / ("install" + std::to_string(getpid()));
    const LogSink sink = setLogSink([](LogLevel, std::string_view) {});

    // What the host has, by path; "cut" files end before their time.
    std::map<std::string, std::string> contents;
    std::set<std::string> cut;
    // Paths in the order in which they were asked for, those that were not found included.
    Texts asked;
    std::mutex mutex; // an app that was killed and the next one may ask at the same time
    // Declared after the maps and the mutex its handler uses, and therefore destroyed before them.
    Host server;

    InstallTest() {
        Files::setDataFolder(folder / "device");
        server.Get(
            "/AssetBundles/Android/(.*)", [this](const httplib::Request& request, httplib::Response& reply) {
                const std::lock_guard lock(mutex);
                const std::string path = request.matches[1];
                asked.push_back(path);
                const auto found = contents.find(path);
                if (found == contents.end()) {
                    reply.status = 404;
                } else if (cut.contains(path)) {
                    // The length announced is twice what is sent, and returning false then ends
                    // the transfer, so an archive of 500 bytes breaks off halfway through the
                    // promised 1000. The bytes are copied into the provider because it runs after
                    // the handler has returned and the lock is gone.
                    reply.set_content_provider(found->second.size() * 2, "application/zip",
                        [bytes = found->second](size_t, size_t, httplib::DataSink& out) {
                            out.write(bytes.data(), bytes.size());
                            return false;
                        });
                } else {
                    reply.set_content(found->second, "application/zip");
                }
            });
        // The address is known only once the host is open, so it reaches the client through the
        // settings before the first start.
        const std::string url = server.open();
        const char* arguments[] = {"--assetBundleUrl", url.c_str()};
        Settings::readCommandLine(arguments);
        start();
    }
    ~InstallTest() override {
        // The world goes first, so that no installer is left to work in a folder that is being
        // removed.
        World::clear();
        Files::remove(folder);
        setLogSink(sink);
    }

    // The app starts: what was in memory is gone.
    void start() {
        // Only memory is cleared. The files on the device stay, and what a new start knows of
        // earlier runs it can only have from them.
        World::clear();
        Object& managers = Object::create("managers", &World::root());
        managers.add<CNetwork>();
        managers.add<CSave>();
        CSave::I()->UpdateLocalTutorialFlag(TUTORIAL_FLAG::FINISH);
    }

    static std::string pack(const std::map<std::string, std::string>& files) {
        const Files::Path file = Files::Path(testing::TempDir()) / ("packed" + std::to_string(getpid()));
        int error = 0;
        zip_t* archive = zip_open(file.c_str(), ZIP_CREATE | ZIP_TRUNCATE, &error);
        for (const auto& [name, text] : files) {
            // With 0 as the last argument libzip neither copies nor frees the text; it reads it in
            // zip_close, so the map must live until then.
            const auto source = zip_source_buffer(archive, text.data(), text.size(), 0);
            const auto index = zip_uint64_t(zip_file_add(archive, name.c_str(), source, 0));
            // Entries are stored, not compressed. The 100'000 equal letters of B1 would otherwise
            // shrink to almost nothing, and the tests that damage byte 50'000 or run out of disk
            // would miss their mark.
            zip_set_file_compression(archive, index, ZIP_CM_STORE, 0);
            zip_file_set_encryption(
                archive, index, ZIP_EM_AES_256, Settings::text("archivePassword").c_str());
        }
        EXPECT_EQ(zip_close(archive), 0);
        std::string bytes = *Files::read(file);
        Files::remove(file);
        return bytes;
    }

    // Version 12 with the archives "a" and "b".
    void publish() {
        // Replaces everything the host had, so paths for other versions have to be added after
        // this call.
        contents = {{"12/list", R"(["a","b"])"}, {"12/a.zip", pack({{"A1", "a one"}, {"A2", "a two"}})},
            {"12/b.zip", pack({{"B1", std::string(100'000, 'b')}})}};
    }

    static Vel::DataRef version(const std::string& id, const std::string& release = "2026/01/02 00:00:00") {
        // The hash is the name of the version's list on the host: version "12" with "list" is
        // asked for as "12/list".
        return Vel::C::makeDict("id", id, "hash", "list", "release", release);
    }

    // Runs until it is done or has failed, and returns whether it is done.
    static bool install(std::vector<Vel::DataRef> versions) {
        auto& installer = Object::create("installer", &World::root()).add<AssetInstaller>();
        installer.install(std::move(versions));
        float shown = 0;
        int number = 1;
        // The short sleep gives the transfer real time between frames, and the limit of 60'000
        // turns keeps a stuck installer from hanging the test.
        for (int i = 0; i < 60'000 && !installer.isDone() && !installer.hasFailed(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            World::frame(0.016f);
            // Progress counts for one version, so it may fall back only when the number of the
            // version has gone up.
            EXPECT_TRUE(installer.progress() >= shown || installer.version() > number);
            shown = installer.progress(), number = installer.version();
        }
        // Exactly one of the two must hold. An installer that ran out of turns has neither and
        // fails here.
        EXPECT_NE(installer.isDone(), installer.hasFailed());
        return installer.isDone();
    }

    static std::string installed(const std::string& name) {
        // A missing file reads as "none", which lets tests join several files into one text: "a
        // onenone" means that A1 is there and B1 is not.
        return Files::read(AssetFolder::path() / name).value_or("none");
    }
};

} // namespace

extern "C" int syncfs(int) noexcept {
    // Defined here, this takes the place of the system's syncfs for the whole test program.
    // Nothing is flushed; a test only gets to see the state of the files at the moment the client
    // asks for it, and the client is told that it worked.
    if (onSettling) onSettling();
    return 0;
}

TEST_F(InstallTest, InstallsEachVersionAndRemembersIt) {
    publish();
    // A version without archives installs without error but leaves no trace in the record, so only
    // "12" is told afterwards.
    contents["13/list"] = "[]";
    EXPECT_TRUE(install({version("12"), version("13")}));
    EXPECT_EQ(installed("A2"), "a two");
    EXPECT_EQ(installed("B1").size(), 100'000u);
    EXPECT_EQ(installed("345dpo"), R"({"12":["a","b"]})");
    // One line for each installed file, with the release it came from.
    EXPECT_TRUE(installed("qawsed").starts_with("A1,2026/01/02 00:00:00\r\nA2,"));
    EXPECT_FALSE(exists(AssetFolder::temporary()));
    EXPECT_EQ(CSave::I()->getAssetVersion(), Texts{"12"});
}

TEST_F(InstallTest, KeepsWhatALaterReleaseBrought) {
    publish();
    EXPECT_TRUE(install({version("12")}));
    contents["9/list"] = contents["14/list"] = R"(["c"])";
    contents["9/c.zip"] = pack({{"A1", "older"}, {"C1", "new"}});
    contents["14/c.zip"] = pack({{"A2", "newer"}});
    // Version 9 was released before 12, so its A1 must not replace the one in place, though it is
    // installed later; C1 is new and goes in. Version 14 was released after 12, so its A2 wins.
    EXPECT_TRUE(install({version("9", "2025/12/31 00:00:00"), version("14", "2026/02/01 00:00:00")}));
    EXPECT_EQ(installed("A1") + installed("C1") + installed("A2"), "a onenewnewer");
}

// Each fault in the second archive leaves the first one installed and nothing of the second; once the fault
// is mended, the next start fetches only what is missing.
TEST_F(InstallTest, GoesOnAfterEveryFault) {
    // The "empty" archive is the 22 byte end record of a zip without entries, 4 bytes of signature
    // and 18 zeros. In "broken entry" byte 50'000 lies within the stored data of B1, so the
    // archive still opens and the fault shows only when the entry is read.
    const std::map<std::string, std::function<void()>> faults{
        {"missing", [&] { contents.erase("12/b.zip"); }},
        {"cut off", [&] { cut.insert("12/b.zip"); }},
        {"no archive", [&] { contents["12/b.zip"] = "<html>not found</html>"; }},
        {"empty", [&] { contents["12/b.zip"] = std::string("PK\x05\x06", 4) + std::string(18, '\0'); }},
        {"broken entry", [&] { contents["12/b.zip"][50'000] ^= 1; }},
        {"leads out",
            [&] {
                // The entry would climb out of the asset folder; the check on B1 beside the
                // device's folder looks for it.
                contents["12/b.zip"] = pack({{"../../B1", "out"}});
            }},
        {"names a record",
            [&] {
                // Written with a backslash, the name still points at the version record in the
                // asset folder, which an archive must not replace.
                contents["12/b.zip"] = pack({{".\\345dpo", "{}"}});
            }},
        {"list leads out", [&] { contents["12/list"] = R"(["a","../../b"])"; }},
    };
    for (const auto& [fault, make] : faults) {
        SCOPED_TRACE(fault);
        // Every fault begins on an empty device, so nothing of the round before can help or hide
        // it.
        Files::remove(folder);
        start();
        cut.clear();
        publish();
        // Has to follow publish, which would otherwise put the whole archive back.
        make();
        EXPECT_FALSE(install({version("12")}));
        EXPECT_EQ(installed("A1") + installed("B1"), "a onenone");
        // Archives of an unfinished version stand under "temp". Once the last one is in, they move
        // under the number of the version.
        EXPECT_EQ(installed("345dpo"), R"({"temp":["a"]})");
        EXPECT_FALSE(exists(folder / "B1"));

        start();
        cut.clear();
        publish();
        // Forgets the requests of the failed run. The list is fetched anew, but "a" is not,
        // because the record under "temp" tells that it is installed.
        asked.clear();
        EXPECT_TRUE(install({version("12")}));
        EXPECT_EQ(asked, (Texts{"12/list", "12/b.zip"}));
        EXPECT_EQ(installed("B1").size(), 100'000u);
        EXPECT_EQ(installed("345dpo"), R"({"12":["a","b"]})");
    }
}

TEST_F(InstallTest, GoesOnWhenTheDiskWasFull) {
    publish();
    {
        // Archive "a" fits, but the 100'000 stored bytes of "b" do not. The limit ends with the
        // block, so the next install has room again.
        SmallDisk disk(50'000);
        EXPECT_FALSE(install({version("12")}));
    }
    // Asking also takes the mark back: after the second install it must be gone.
    EXPECT_TRUE(Files::takeDiskFull());
    EXPECT_EQ(installed("A1") + installed("B1"), "a onenone");
    start();
    EXPECT_TRUE(install({version("12")}));
    EXPECT_FALSE(Files::takeDiskFull());
    EXPECT_EQ(installed("B1").size(), 100'000u);
}

// Else a power cut could leave the record, and not what it tells of.
TEST_F(InstallTest, RecordsOnlyWhatIsSafe) {
    publish();
    std::string safe;
    // Each sync overwrites the text, so the last one counts: A1 is already in place by then, while
    // the record that names it is not yet written.
    onSettling = [&] { safe = installed("A1") + installed("qawsed"); };
    contents["12/list"] = R"(["a"])";
    EXPECT_TRUE(install({version("12")}));
    // The hook is global and refers to a local variable, so it must not outlive this test.
    onSettling = {};
    EXPECT_EQ(safe, "a onenone");
}

TEST_F(InstallTest, FetchesAgainWhatIsDamaged) {
    const std::string
        tone = wave(0.1f),
        dot = *Vel::decodeBase64(
            "iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAAAAAA6fptVAAAACklEQVR4nGNgAAAAAgABSK+kcQAAAABJRU5ErkJggg==");
    const std::string whole =
        packBundle(R"({"assets":[{"path":"a","kind":"sound","at":0,"size":)" + std::to_string(tone.size()) +
                       R"(},{"path":"b","kind":"texture","at":)" + std::to_string(tone.size()) +
                       R"(,"size":)" + std::to_string(dot.size()) + "}]}",
            tone + dot);
    // Counts from the end, as the length of the bundle's head is not known here. For the picture,
    // its size less 19 hits its byte 19, the lowest byte of the width in a PNG; for the sound,
    // byte 22 is where a WAV file holds its channels.
    const auto write = [&](size_t fromEnd, char byte) {
        std::string damaged = whole;
        damaged[whole.size() - fromEnd] = byte;
        Files::write(AssetFolder::path() / "A1", damaged);
    };
    contents = {{"12/list", R"(["a"])"}, {"12/a.zip", pack({{"A1", whole}, {"A2", whole}})}};
    const std::function<void()> faults[]{
        [] { Files::remove(AssetFolder::path() / "A1"); },
        [] { Files::write(AssetFolder::path() / "A1", ""); },
        [&] { Files::write(AssetFolder::path() / "A1", whole.substr(0, whole.size() - 1)); },
        [&] { write(dot.size() + tone.size() - 22, 0); }, // a sound without channels
        [&] { write(dot.size() - 19, 2); },               // a picture of another width
    };
    for (const auto& damage : faults) {
        ASSERT_TRUE(install({version("12")}));
        // Undamaged files must pass the check, or each start would fetch everything again.
        CSave::forgetDamagedAssets();
        EXPECT_EQ(CSave::I()->getAssetVersion(), Texts{"12"});
        damage();
        // One damaged bundle is removed and the versions are forgotten, so the next round of the
        // loop installs it again. The intact A2 stays where it is.
        CSave::forgetDamagedAssets();
        EXPECT_EQ(CSave::I()->getAssetVersion(), Texts{"0"});
        EXPECT_EQ(installed("A1") + installed("A2"), "none" + whole);
    }
}

// The app is killed at some frame, again and again, until one run comes through.
TEST_F(InstallTest, EndsWhateverKillsIt) {
    publish();
    bool isDone = false;
    // Each run gets a little longer than the one before: by one frame up to 100, then by two, from
    // 200 on by three. Early kills thus fall on every frame, and later ones do not take forever. A
    // run comes through because the earlier ones left their finished archives behind.
    for (int frames = 1; !isDone && frames < 60'000; frames += 1 + frames / 100) {
        start();
        auto& installer = Object::create("installer", &World::root()).add<AssetInstaller>();
        installer.install({version("12")});
        for (int i = 0; i < frames && !isDone; ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            World::frame(0.016f);
            isDone = installer.isDone();
        }
        // Whatever stands in its place is whole.
        EXPECT_TRUE(installed("B1") == "none" || installed("B1").size() == 100'000);
        // A file is either missing or complete, whichever frame was the last.
        EXPECT_TRUE(installed("A2") == "none" || installed("A2") == "a two");
    }
    EXPECT_TRUE(isDone);
    EXPECT_EQ(installed("345dpo"), R"({"12":["a","b"]})");
}

TEST_F(InstallTest, TellsTheInstalledVersions) {
    // "temp" is no version and is left out, so a record with nothing else gives an empty list. A
    // record that cannot be read gives "0" instead.
    const std::map<std::string, Texts> cases{{R"({"3":["a"],"12":["b"],"temp":["c"]})", {"12", "3"}},
        {R"({"tutorial":["a"]})", {"tutorial"}}, {R"({"temp":["a"]})", {}}, {"[broken", {"0"}}, {"", {"0"}}};
    for (const auto& [record, versions] : cases) {
        Files::write(AssetFolder::versionRecord(), record);
        EXPECT_EQ(CSave::I()->getAssetVersion(), versions) << record;
    }

    Files::write(AssetFolder::versionRecord(), R"({"tutorial":["a"]})");
    // The "tutorial" entry written above is not carried over: the record at the end names "12"
    // alone.
    CSave::I()->createAssetSave();
    CSave::I()->endAssetVersion("11"); // nothing was installed for it
    for (const char* zip : {"x", "y", "x"}) CSave::I()->addAssetVersion(zip);
    // Answers with the archives still to be fetched, those of the given list that are not yet
    // noted. "x" was noted twice but is kept once.
    EXPECT_EQ(CSave::I()->getAssetVersionTempList({"z", "x", "y"}), Texts{"z"});
    CSave::I()->endAssetVersion("12");
    EXPECT_EQ(CSave::I()->getAssetVersionList()->toJson(), R"({"12":["x","y"]})");
}

TEST_F(InstallTest, FetchesSingleBundles) {
    contents = {{"A_b_7", "bundle"}, {"345dpo_7", "{}"}};
    const auto fetch = [](const std::string& name) {
        std::optional<int> result;
        CNetwork::I()->downloadAsset(name, {nobody, [&](int success) { result = success; }});
        // The callback writes to a local variable, so fetch must not return before it has come. No
        // frames run here; the result arrives through Background::deliver.
        while (!result) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Background::deliver();
        }
        return *result;
    };
    EXPECT_EQ(fetch("A_b_7"), 1);
    // The part after the last underscore belongs to the request only, and the file is stored
    // without it.
    EXPECT_EQ(installed("A_b"), "bundle");
    // The host does have "345dpo_7", so it is refused for its name alone: without the number it is
    // that of the version record.
    for (const char* name : {"A_b_8", "nothing", "_7", "../up_7", "345dpo_7"})
        EXPECT_EQ(fetch(name), 0) << name;
}

TEST_F(InstallTest, ClearingForgetsTheVersionsFirst) {
    // The names begin with "0" and sort before "345dpo", so clearing in order of name would reach
    // the record last.
    for (int i = 0; i < 24; ++i) Files::write(AssetFolder::path() / ("0" + std::to_string(i)), "bundle");
    Files::write(AssetFolder::versionRecord(), R"({"12":["a"]})");
    bool done = false;
    CSave::I()->run(CSave::clearCachedData({nobody, [&] { done = true; }}));
    // With the record there were 25 files. Ten go at once and leave 15; the two frames below take
    // the next ten and the last five.
    EXPECT_EQ(Files::list(AssetFolder::path()).size(), 15u);
    EXPECT_EQ(
        CSave::I()->getAssetVersion(), Texts{"0"}); // cut off here, the next start would fetch everything
    for (int i = 0; i < 2; ++i) {
        EXPECT_FALSE(done);
        World::frame(0.016f);
    }
    EXPECT_TRUE(done);
    EXPECT_TRUE(Files::list(AssetFolder::path()).empty());
}
