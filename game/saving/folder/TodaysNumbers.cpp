#include "game/saving/folder/TodaysNumbers.h"
#include "engine/content/NamedNumber.h"
#include "engine/device/Files.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/saving/folder/ShareFolder.h"

static int64_t Key(int32_t game, int32_t number) { return int64_t{game} << 32 | static_cast<uint32_t>(number); }

std::string TodaysNumbers::File() const { return Files::Join(folder.directory, "Numbers.today"); }

void TodaysNumbers::Load() {
    todays.clear();
    const auto read = [&](SerializerInput& input) {
        while (input.Left() > 0) {
            const int64_t key = input.ReadInt64();
            todays[key] = input.ReadInt();
        }
    };
    if (!folder.Read(File(), read)) todays.clear();
}

void TodaysNumbers::Save() {
    if (todays.empty() && !ShareFolder::Files().FileExists(File())) return;
    folder.Write(File(), [&](SerializerOutput& output) {
        for (const auto& [key, number] : todays) {
            output.WriteInt64(key);
            output.WriteInt(number);
        }
    });
}

void TodaysNumbers::Change(const std::unordered_map<int32_t, int32_t>& numbers,
                           const std::vector<Ref<SceneObject>>& today) {
    if (numbers.empty()) return;
    const int32_t game = engine::NamedNumber(folder.game);
    for (auto& [key, number] : todays)
        if (const auto found = numbers.find(number); found != numbers.end() && key >> 32 == game)
            number = found->second;
    for (const auto& [then, now] : numbers) todays[Key(game, then)] = now;
    for (const Ref<SceneObject>& tree : today)  // a name may have come back
        for (const Ref<ZDIdentifier>& each : tree->AllBelow<ZDIdentifier>(Inactive::Include))
            todays.erase(Key(game, each->ID));
}

void TodaysNumbers::Renew(int32_t& number, int32_t game) const {
    if (const auto found = todays.find(Key(game, number)); found != todays.end()) number = found->second;
}

void TodaysNumbers::Renew(ShareInformation& identity) const {
    if (!todays.empty()) Renew(identity.objectID, engine::NamedNumber(identity.originGame));
}

std::string TodaysNumbers::Renew(const std::string& identity) const {
    const size_t end = identity.rfind('_');
    ShareInformation renewed{identity.substr(0, end), "", std::atoi(identity.c_str() + end + 1)};
    Renew(renewed);
    return renewed.ToString();
}

void TodaysNumbers::Renew(SceneObject& tree) const {
    if (!todays.empty()) Renew(tree, engine::NamedNumber(folder.game));
}

void TodaysNumbers::Renew(SceneObject& object, int32_t game) const {
    if (const Ref<ZDShareItem> item = object.Get<ZDShareItem>()) {
        game = engine::NamedNumber(item->shareInformations.originGame);
        Renew(item->shareInformations.objectID, game);
    }
    if (const Ref<ZDIdentifier> identifier = object.Get<ZDIdentifier>()) Renew(identifier->ID, game);
    if (const Ref<ZDDraggableObject> thing = object.Get<ZDDraggableObject>()) Renew(thing->startSocket, game);
    for (Transform* child : object.Place().Children()) Renew(child->Owner(), game);
}
