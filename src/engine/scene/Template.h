// An object with all below it, written in a file of resources/templates and made as often as needed.
//
//     { "name": "footer", "use": "bar", "size": [750, 120], "CFooter": { "highlight": "home/on" },
//       "children": [
//         { "name": "home", "use": "tab", "at": [-300, 0], "text": "ホーム", "click": "CFooter.Select home" }
//       ] }
//
//   use       a template to begin with; all that is written beside it changes it. A child named like one of
//             the template changes that child, or takes its place if it has a `use` of its own; a path such
//             as "frame/title" reaches further down.
//   at        [x, y] or [x, y, z], seen from the anchor; y upwards
//   size      [width, height]; with stretch, what is added to the parent's
//   anchor    the point of the parent that it keeps to: [x, y] from 0 to 1, or words: "top", "bottom left"
//   stretch   "x", "y" or "both": it grows with the parent
//   pivot     as anchor, but a point of its own rectangle
//   scale     a number, [x, y] or [x, y, z]
//   turn      degrees, or [x, y, z]
//   active    false: it is made inactive
//   layer     which cameras draw it
//   text      what the first Text on or below it shows
//   image     what its Image shows; without a size it has the picture's own
//   click     what its Button calls: "Class.Operation argument", see FieldReader::handler
//   children  drawn in this order, the last one on top
//
// Every other name is a component's class with its fields.
#pragma once

#include "engine/FieldReader.h"
#include "engine/Object.h"

namespace engine {

class Template {
public:
    Template() = default;
    // From resources/templates/NAME.json. A missing or broken file is logged and gives an empty template.
    explicit Template(std::string_view name);
    // From any file below resources.
    static Template fromFile(const std::string& path);
    // The place is named in log lines.
    static Template fromJson(const Json& json, std::string place);

    explicit operator bool() const { return bool(json_); }

    // Makes the object below a parent; without one it stands at the top of the active scene. All references
    // and fields are set before its components are created. None when the template is empty.
    Object* make(Object* parent = nullptr) const;
    Object* make(Object* parent, Vec3 position) const;
    // Active or not, whatever the template says.
    Object* make(Object* parent, Vec3 position, bool active) const;

    // Forgets all files read so far.
    static void forgetFiles();

private:
    friend Object* copy(const Object&, Object*);
    Object* make(Object* parent, std::optional<Vec3> position, std::optional<bool> active) const;

    std::shared_ptr<const Json> json_;
    std::string place_;
};

// Makes an object once more as its file says, with the name, place, size and activity that it has now. None,
// with a log line, for an object that no file describes.
Object* copy(const Object& original, Object* parent);

// "name" of a template, or the template itself.
void readField(const Json& json, Template& field, FieldReader& reader);

} // namespace engine
