#include "engine/content/ContentName.h"
#include <algorithm>
#include <cctype>
#include <optional>
#include <utility>
#include <vector>
#include "engine/content/ContentCheck.h"
#include "engine/content/ContentFile.h"
#include "engine/core/Type.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine {

namespace {
struct SoughtName {
    const Type* asker;
    std::string name;
    HasName has;
    bool isFound = false;
    std::optional<JsonValue> place;  // of the first who asks; none while the content does not use that class
};

std::vector<SoughtName>& SoughtNames() {
    static std::vector<SoughtName> names;
    return names;
}

void NoteAskers(Component& component, ContentCheck& check) {
    for (SoughtName& sought : SoughtNames())
        if (!sought.place && TypeOf(component).Is(*sought.asker)) sought.place = check.CurrentPlace();
}

void NoteNames(Transform& place, ContentCheck&) {
    for (SoughtName& sought : SoughtNames())
        if (!sought.isFound) sought.isFound = sought.has(place.Owner(), sought.name);
}

void ReportLostNames(ContentCheck& check) {
    for (const SoughtName& sought : SoughtNames())
        if (sought.place && !sought.isFound)
            check.Report(*sought.place, std::string(sought.asker->Name()) + " looks for \"" + sought.name +
                                            "\", and nothing has that name");
}

const bool areNamesSought = ContentCheck::Add<Component>(NoteAskers) && ContentCheck::Add<Transform>(NoteNames) &&
                            ContentCheck::AddAtEnd(ReportLostNames);
}

void SeekInContent(const Type& asker, const std::string& name, HasName has) {
    SoughtNames().push_back({&asker, name, has});
}

bool NameOf::Object(const SceneObject& object, const std::string& name) { return object.name == name; }
bool NameOf::Tag(const SceneObject& object, const std::string& tag) { return object.tag == tag; }
bool NameOf::File(const SceneObject&, const std::string& name) { return ContentFile::Exists(name); }

bool NameOf::PartOfObject(const SceneObject& object, const std::string& part) {
    auto isSame = [](unsigned char a, unsigned char b) { return std::tolower(a) == std::tolower(b); };
    return !std::ranges::search(object.name, part, isSame).empty();
}

}
