/*
 * Stores the text of a file under its resource path, so that it can then be made by name, and
 * shows it. The path decides how: below a folder called "templates" it is a template, elsewhere a
 * scene. The managers are made before either. A template gets a small scene of its own, with a
 * camera, a world and a canvas to stand in.
 */
#include "gallery/View.h"

#include "engine/animation/AnimationPlayer.h"
#include "engine/draw/Image.h"
#include "engine/file/Files.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"
#include "engine/scene/Written.h"
#include "engine/text/Text.h"
#include "toolkit/Log.h"

using namespace engine;

namespace {

// "home/header" for resources/templates/home/header.json; none for a scene.
std::string templateName(const std::filesystem::path& file) {
    std::string name = file.stem().string();
    std::filesystem::path above = file.parent_path();
    // Climbs folder by folder and puts each one in front of the name: "header" becomes
    // "home/header", then "templates" ends the walk. A path without that folder runs out of names
    // and gives the empty string, which open() takes for a scene.
    for (; above.has_filename(); above = above.parent_path()) {
        if (above.filename() == "templates") return name;
        name = above.filename().string() + "/" + name;
    }
    return "";
}

void showScene(const std::string& name) {
    Object* const scene = Scenes::find(name) ? Scenes::find(name) : Scenes::add(name); // the overlay is there
    if (scene) Scenes::setActive(*scene);
}

// On a canvas or in the world, whichever it is made for.
void showTemplate(const std::string& name) {
    addWritten(scenePath("view"), R"({ "children": [
        { "name": "Camera", "at": [0, 0, -100], "Camera": {}, "ScreenCamera": {} },
        { "name": "World", "ScreenInner": {} },
        { "name": "Canvas", "Canvas": {} } ] })");
    Object* const scene = Scenes::add("view");
    // Made below the canvas first, because what it consists of can be asked only once it exists.
    Object* const shown = Template(name).make(scene->find("Canvas"), {}, false);
    if (!shown) return;
    const bool isInPixels =
        shown->getBelow<Image>() || shown->getBelow<Text>() || shown->getBelow<AnimationPlayer>();
    // Without a picture, text or animation player anywhere below, it is moved over to the world.
    if (!isInPixels) shown->setParent(scene->find("World"));
    for (Lettering* text : shown->allBelow<Lettering>())
        if (text->text->empty()) text->text = "見本";
    shown->setActive(true);
    for (AnimationPlayer* player : shown->allBelow<AnimationPlayer>()) player->play(0);
}

} // namespace

void ::View::open(const std::filesystem::path& file) {
    const auto text = Files::read(file);
    if (!text) return Vel::C::LOG_E(file.string() + ": no such file");
    const std::string kind = templateName(file), name = kind.empty() ? file.stem().string() : kind;
    addWritten(kind.empty() ? scenePath(name) : templatePath(name), *text);
    Template("scenes/managers").make();
    kind.empty() ? showScene(name) : showTemplate(name);
}
