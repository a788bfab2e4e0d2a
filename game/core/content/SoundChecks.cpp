// Sounds that content names, and that nobody would hear.
#include <cctype>
#include <string>
#include "engine/audio/AudioClip.h"
#include "engine/content/ContentCheck.h"
#include "engine/core/Type.h"
#include "game/core/objects/ZDDraggableObject.h"

namespace {
/// What the names of a sound and of its volume share: "pointerdown" of `pointerDownSound` and `pointerDownSoundvolume`.
std::string StemOf(const std::string& field) {
    std::string stem;
    for (char letter : field) stem += static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
    for (const char* word : {"volume", "sound", "clip", "max"})
        if (size_t at = stem.find(word); at != stem.npos) stem.erase(at, std::string(word).size());
    return stem;
}

const FieldInfo* VolumeOf(const Component& component, const std::string& sound) {
    for (const Type* type = &TypeOf(component); type; type = type->base)
        for (const FieldInfo& field : type->fields)
            if (field.name.ends_with("olume") && StemOf(field.name) == StemOf(sound)) return &field;
    return nullptr;
}

const bool areVolumesChecked =
    ContentCheck::Add<Component>([](Component& component, ContentCheck& check) {
        check.ForEachReference(component, [&](const std::string& field, const Type&, Object& target) {
            if (!dynamic_cast<AudioClip*>(&target)) return;
            const FieldInfo* volume = VolumeOf(component, field);
            if (volume && volume->Get(component) == Value(0))
                check.Report(component, field, "nobody hears this sound: its " + volume->name + " is 0");
        });
    }) &&
    ContentCheck::Add<ZDDraggableObject::Pointer>([](ZDDraggableObject::Pointer& pointer, ContentCheck& check) {
        if (pointer.sound && pointer.volume == 0)
            check.Report(check.CurrentPlace(), "nobody hears this sound: its volume is 0");
    });
}
