/*
 * Follows textures from their making (from pixels, files or drawings) through decoding and copying
 * to the screen. Some tests read the pixels back from the texture itself, others draw an Image on
 * a Canvas and look at the screen with pixelAt, which also catches what gets lost on the way to
 * the card. Texture rows count from the lower left. The card's budget and the log sink outlive a
 * single test, so a test that changes one sets it back.
 */
#include "engine/draw/Texture.h"
#include "support/OffScreen.h"
#include "support/Png.h"

#include "engine/draw/Canvas.h"
#include "engine/draw/CardCopy.h"
#include "engine/draw/CardRoom.h"
#include "engine/draw/Decoding.h"
#include "engine/draw/Image.h"

#include <fstream>
#include <thread>

using namespace engine;

namespace {

// The blue is half clear, so comparing with it also shows that alpha survives unchanged.
constexpr Pixel opaqueRed{255, 0, 0, 255}, clearBlue{0, 0, 255, 128};

class TextureTest : public OffScreen {};

TEST_F(TextureTest, PixelsCountFromTheLowerLeft) {
    const TexturePtr texture = Texture::create(4, 3);
    // The block covers x 3 to 4 and y -1 to 0, lower row first. In a texture of 4 by 3 only the
    // third pixel lands, clearBlue at (3, 0).
    texture->write(
        3, -1, 2, 2, std::vector<Pixel>{opaqueRed, opaqueRed, clearBlue, opaqueRed}); // half of it is outside
    EXPECT_EQ(texture->read(3, 0, 1, 1)[0], clearBlue);
    // (3, 1) lies inside but was never written, (4, 1) lies outside, where reading gives a clear
    // pixel instead of failing.
    EXPECT_EQ(texture->read(3, 1, 2, 1), (std::vector<Pixel>{{}, {}}));

    // Written to a file, the lower row is the last one; read again, it is the lower one.
    const std::string file = testing::TempDir() + "texture" + std::to_string(getpid()) + ".png";
    ASSERT_TRUE(texture->savePng(file));
    const TexturePtr again = Texture::fromFile(file);
    ASSERT_TRUE(again);
    EXPECT_EQ(again->readAll(), texture->readAll());
    std::filesystem::remove(file);
}

TEST_F(TextureTest, ADrawingIsAsLargeAsItsOwnTagSays) {
    // The rectangle is larger than the drawings below. Its own width and height must not be taken
    // for theirs, and it fills them to the last pixel.
    const char* inner = "<rect width=\"500\" height=\"300\" fill=\"#1e39ff\"/></svg>";
    constexpr Pixel blue{0x1e, 0x39, 0xff, 255};
    const auto drawing = [&](const std::string& tag) { return Texture::fromFile("drawing", tag + inner); };
    // The stated 7 by 5 decides; the viewBox of 14 by 10 is scaled by one half to fit.
    const TexturePtr stated = drawing("<svg width=\"7\" height=\"5\" viewBox=\"0 0 14 10\">");
    EXPECT_EQ(stated->size(), (Vec2{7, 5}));
    EXPECT_EQ(stated->readAll(), std::vector<Pixel>(7 * 5, blue));
    // Without width and height, the size comes from the last two numbers of the viewBox.
    EXPECT_EQ(drawing("<svg viewBox=\"0 0 8 6\">")->readAll(), std::vector<Pixel>(8 * 6, blue));
}

// More than may wait for their drawing: the first ones are decoded again when somebody asks.
TEST_F(TextureTest, ManyPicturesAreDecodedByAFewThreads) {
    // Linux keeps one entry per thread of the process in this folder.
    const auto threads = [] {
        const std::filesystem::directory_iterator all("/proc/self/task");
        return std::distance(begin(all), end(all));
    };
    const auto before = threads();
    const std::string drawing = "<svg width=\"1000\" height=\"1000\"></svg>";
    std::vector<TexturePtr> pictures;
    // Decoded, each picture takes 1000 * 1000 * 4 bytes, so all 70 together would hold 280 MB.
    for (int i = 0; i < 70; ++i) pictures.push_back(Texture::fromFile("large", drawing));
    EXPECT_LE(threads(), before + 4);
    while (Decoding::areUnderWay()) std::this_thread::yield();
    // The first picture may have given up its pixels for later ones, yet reading must work for it
    // as for the last. The drawing is empty, so the pixel is clear.
    for (const TexturePtr& picture : {pictures.front(), pictures.back()}) {
        EXPECT_FALSE(picture->isDecoding());
        EXPECT_EQ(picture->read(0, 0, 1, 1)[0], Pixel());
    }
}

TEST_F(TextureTest, WhatIsWrittenLaterShows) {
    Object& canvas = Object::create("canvas");
    canvas.add<Canvas>();
    for (const int side : {100, 1000}) { // in the atlas, and by itself
        Image& image = Object::create("image", &canvas).add<Image>();
        image.texture = Texture::create(side, side);
        image.setNativeSize();
        // Draws once while the picture is still empty, so that the write below has to reach one
        // that was already shown.
        pixelAt(0, 0);
        // Fills rows 0 to side / 2 - 1, the lower half. The image lies around (375, 667), so 20
        // below that is red and 20 above shows the black background, with either side length.
        image.texture->write(0, 0, side, side / 2, std::vector<Pixel>(side * side / 2, opaqueRed));
        EXPECT_EQ(pixelAt(375, 667 - 20), opaqueRed);
        EXPECT_EQ(pixelAt(375, 667 + 20), (Pixel{0, 0, 0, 255}));
        image.object().destroy();
    }
}

TEST_F(TextureTest, WhatNobodyShowsLeavesTheFullCardAndComesBack) {
    const std::string svg = "<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"1000\" height=\"1000\">"
                            "<rect width=\"1000\" height=\"1000\" fill=\"#f00\"/></svg>";
    constexpr size_t one = 1000 * 1000 * 4;
    Screen::draw(); // the window's own picture takes room, too
    const size_t before = CardRoom::taken();
    // Leaves room for two of the five pictures, 8,000,000 bytes, on top of what is taken already.
    CardRoom::setBudget(before + 2 * one);
    Object& canvas = Object::create("canvas");
    canvas.add<Canvas>();
    std::vector<Object*> images;
    for (int i = 0; i < 5; ++i) {
        Image& image = Object::create("image", &canvas).add<Image>();
        image.texture = Texture::fromFile("red", svg);
        image.setNativeSize();
        images.push_back(&image.object());
        // Only the newest image stays active. The older ones keep their textures but are not
        // drawn, so the room of those can be given up.
        for (Object* each : images) each->setActive(each == images.back());
        EXPECT_EQ(pixelAt(375, 667), opaqueRed);
    }
    Screen::draw();
    EXPECT_LE(CardRoom::taken(), before + 2 * one);

    // Back to the picture that went unseen the longest: if it left the card, it has to return
    // before it is drawn.
    images.back()->setActive(false);
    images.front()->setActive(true);
    EXPECT_EQ(pixelAt(375, 667), opaqueRed);
    CardRoom::setBudget(CardRoom::usualBudget);
}

TEST_F(TextureTest, PicturesArePutTogetherAndCutOffAtTheRim) {
    // SVG counts y downwards, so the path colours the upper two rows, cut off at the square's
    // width, and leaves the rows below clear.
    const auto square = [](const char* color, int side) {
        const std::string size = std::to_string(side);
        return Texture::fromFile(color, "<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"" + size +
                                            "\" height=\"" + size + "\"><path fill=\"" + color +
                                            "\" d=\"M0 0h9v2H0z\"/></svg>");
    };
    const TexturePtr ground = square("#f00", 4), piece = square("#00f", 3);
    // Parts are laid in order, and one without a texture is skipped. The piece starts at (2, 2):
    // its clear row 0 lands in row 2, its blue row 1 in row 3, and its third row and column fall
    // off the rim.
    const TexturePtr whole = Texture::composed(4, 4, {{ground}, {nullptr}, {piece, 2, 2}});
    const auto look = [](Texture& texture) {
        std::string colors;
        for (const Pixel& pixel : texture.readAll()) colors += !pixel.a ? '.' : pixel.r ? 'r' : 'b';
        return colors;
    };
    const std::string expected = "...."
                                 "...."
                                 "rr.." // the piece's clear row replaces the ground, too
                                 "rrbb";
    EXPECT_EQ(look(*whole), expected);
    EXPECT_EQ(look(*whole), expected); // once more, from the start
    // The four numbers cut x, y, width and height out of whole: columns 1 and 2 give "r." in row 2
    // and "rb" in row 3.
    EXPECT_EQ(look(*Texture::composed(2, 2, {{whole, 0, 0, {1, 2, 2, 2}}})), "r.rb");
}

// A small picture lies in the atlas, a large one by itself.
TEST_F(TextureTest, TheCardCopiesPicturesIntoTargets) {
    for (const int side : {64, 1000}) {
        const TexturePtr picture = Texture::create(side, side), target = Texture::createTarget(1024, 1024);
        // With a side of 64 and the corner at (10, 20), the red ends at (73, 51) and the blue row
        // lies at y 52, with clear rows above it.
        picture->write(0, 0, side, side / 2, std::vector<Pixel>(size_t(side * side / 2), opaqueRed));
        picture->write(0, side / 2, side, 1, std::vector<Pixel>(size_t(side), clearBlue));
        target->write(10, 20, *picture);
        const auto at = [&](int x, int y) { return target->read(x, y, 1, 1)[0]; };
        EXPECT_EQ(at(10, 20), opaqueRed);
        EXPECT_EQ(at(10 + side - 1, 20 + side / 2 - 1), opaqueRed);
        EXPECT_EQ(at(10, 20 + side / 2), clearBlue);
        EXPECT_EQ(at(10, 20 + side / 2 + 1), Pixel{});
        // One pixel to the left of the copy and one below it must still be clear, which would
        // reveal a shift by one.
        EXPECT_EQ(at(9, 20), Pixel{});
        EXPECT_EQ(at(10, 19), Pixel{});
    }
    // Lines of one pixel become an even shade.
    const TexturePtr lines = Texture::create(1024, 1024);
    for (int y = 0; y < 1024; y += 2) lines->write(0, y, 1024, 1, std::vector<Pixel>(1024, opaqueRed));
    // Shrinking by 4 puts four rows into one, two of them opaque: 2 * 255 / 4 is about 128.
    // Picking single rows would give 0 or 255.
    EXPECT_NEAR(CardCopy::shrunk(lines, 256, 256)->read(99, 99, 1, 1)[0].a, 128, 2);
}

// As a window's pictures do while its border is dragged.
TEST_F(TextureTest, TargetsOfManySizesLeaveNothingBehind) {
    // The second number in statm counts resident pages; times the page size and shifted by 20
    // bits, it becomes megabytes.
    const auto resident = [] {
        size_t whole = 0, pages = 0;
        std::ifstream("/proc/self/statm") >> whole >> pages;
        return pages * size_t(getpagesize()) >> 20;
    };
    const size_t before = resident();
    // Each fits where the one before was, whatever memory that came from.
    for (int i = 0; i < 90; ++i) Texture::createTarget(1500, 1590 - i)->onCard();
    EXPECT_LT(resident(), before + 600); // of 830 MB; sanitizers keep some of what was freed
}

TEST_F(TextureTest, MissingAndBrokenPicturesGiveOneLineAndDrawNothing) {
    std::vector<std::string> lines;
    setLogSink([&](LogLevel, std::string_view line) { lines.emplace_back(line); });
    Object& canvas = Object::create("canvas");
    canvas.add<Canvas>();
    Image& image = Object::create("image", &canvas).add<Image>();
    image.object().setSize({100, 100});
    for (int i = 0; i < 3; ++i) image.sprite = Sprite::named("no/such");
    EXPECT_EQ(pixelAt(375, 667), (Pixel{0, 0, 0, 255}));
    std::string damaged = png(9, 9, opaqueRed);
    // A PNG ends with the 12 bytes of its IEND chunk, and the 4 before them are the checksum of
    // the chunk in front. So size - 16 is the first byte of that checksum, and the pixels
    // themselves stay intact.
    damaged[damaged.size() - 16] ^= 1; // the sum of the pixels
    image.texture = Texture::fromMemory(damaged, "icon_7");
    for (int i = 0; i < 3; ++i) {
        image.repaint();
        EXPECT_EQ(pixelAt(375, 667), (Pixel{0, 0, 0, 255}));
    }
    // Taken away before the checks, because a failing ASSERT leaves the test at once and the sink
    // refers to the local lines.
    setLogSink(nullptr);
    ASSERT_EQ(lines.size(), 2u);
    EXPECT_NE(lines[0].find("no/such"), std::string::npos);
    EXPECT_NE(lines[1].find("icon_7"), std::string::npos);
}

TEST_F(TextureTest, FromOutsideOnlyPngAndJpegAreTaken) {
    std::string endless = png(9, 9); // a damaged length in front of the pixels leads out of the file
    // Offset 33 is just behind the signature (8 bytes) and the IHDR chunk (25). The new chunk
    // states a length of 0x40000006, but 6 bytes and a checksum follow. The count 18 is needed
    // because the literal contains zero bytes; it is split so that the b of bKGD is not read as
    // another digit of \x06.
    endless.insert(33, std::string("\x40\0\0\x06"
                                   "bKGD"
                                   "\0\0\0\0\0\0"
                                   "\0\0\0\0",
                           18));
    // fromFile accepts drawings like this one, whereas fromMemory must refuse it, even behind the
    // first bytes of a JPEG.
    const std::string drawing = R"(<svg width="9" height="9"><path d="M0 0h9v9z"/></svg>)";
    const std::pair<const char*, std::string> pictures[]{{"nothing", ""}, {"a text", "no picture at all"},
        {"an endless PNG", endless}, {"a drawing", drawing},
        {"a drawing that begins like a JPEG", "\xff\xd8\xff\xc0\x01\x01\x08\x01\x01\x01\x01" + drawing}};
    for (const auto& [name, bytes] : pictures) {
        std::vector<std::string> lines;
        setLogSink([&](LogLevel, std::string_view line) { lines.emplace_back(line); });
        EXPECT_FALSE(Texture::fromMemory(bytes, name)) << name;
        setLogSink(nullptr);
        ASSERT_EQ(lines.size(), 1u) << name;
        EXPECT_NE(lines[0].find(name), std::string::npos) << lines[0];
    }
}

} // namespace
