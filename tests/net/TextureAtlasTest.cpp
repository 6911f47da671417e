/*
 * Packs pictures of several sizes into the shared texture atlas and reads them back by type and
 * name. The atlas is a single object that outlives the test, so its TEST type is cleared at the
 * end.
 */
#include "net/CTextureAtlas.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(TextureAtlasTest, ReturnsPicturesByName) {
    using Type = CTextureAtlas::Type;
    std::vector<TexturePtr> textures;
    for (const int side : {30, 200, 70}) {
        textures.push_back(Texture::create(side, side / 2));
        // The side is also the shade of red, so a mix-up of pictures would show in the pixels.
        textures.back()->fill({uint8_t(side), 0, 0, 255});
    }
    CTextureAtlas& atlas = CTextureAtlas::I();
    atlas.makeTextures(Type::TEST, textures, std::vector<std::string>{"a", "b", "c"});
    const SpritePtr sprite = atlas.getSprite(Type::TEST, "c");
    ASSERT_TRUE(sprite);
    EXPECT_EQ(sprite->pixels(), (Vec2{70, 35}));
    const std::vector<Pixel> pixels = sprite->texture->read(int(sprite->rect.x), int(sprite->rect.y), 70, 35);
    EXPECT_EQ(pixels, textures[2]->readAll());
    // Names count only within their own type.
    EXPECT_FALSE(atlas.getSprite(Type::NUM, "c"));

    atlas.clearTexture(Type::TEST);
    EXPECT_FALSE(atlas.getSprite(Type::TEST, "c"));
    textures.push_back(Texture::create(3000, 10)); // larger than the atlas
    std::vector<Pixel> stripes;
    // The width is even, so columns alternate between red 0 and 255. Picking single pixels would
    // keep those two values; only blending gives values between them.
    for (int i = 0; i < 30000; ++i) stripes.push_back({uint8_t(i % 2 * 255), 0, 0, 255});
    textures.back()->write(0, 0, 3000, 10, stripes);
    atlas.makeTextures(Type::TEST, textures, std::vector<std::string>{"a", "b", "c", "d"});
    const SpritePtr small = atlas.getSprite(Type::TEST, "d");
    EXPECT_LE(small->pixels().x, 2048);
    int mixed = 0;
    for (const Pixel& pixel : small->texture->read(int(small->rect.x), int(small->rect.y), 1000, 1))
        mixed += pixel.r > 0 && pixel.r < 255;
    EXPECT_GT(mixed, 500) << "it is blended, not thinned out";
    atlas.clearTexture(Type::TEST);
}
