#include "game/saving/statics/StaticSaverBase.h"
#include "engine/content/ContentCheck.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/serialization/field/SerializerInput.h"
#include "game/serialization/field/SerializerOutput.h"

void StaticSaverBase::Wake() {
    auto [first, isNew] = _instances.try_emplace(ID, this);
    _added = isNew;
    if (isNew) return;
    std::string warning = "Duplicate ids for static saver base " + std::to_string(ID);
    Log::Warning(warning, first->second);
    Log::Warning(warning, this);
}

void StaticSaverBase::OnDestroyed() {
    if (_added) _instances.erase(ID);
}

void StaticSaverBase::SaveData(USerializer& serializer, SerializerOutput& output) {
    for (const auto& [id, saver] : _instances) {
        output.WriteInt(id);
        int64_t size = output.BeginSizeTrack();
        saver->Save(serializer, output);
        output.WriteSizeTrack(size);
    }
}

// All records are found first, so that no saver is fed from a file that turns out to be damaged.
void StaticSaverBase::LoadData(USerializer& serializer, SerializerInput& input) {
    std::vector<std::pair<Ref<StaticSaverBase>, SerializerInput::Place>> records;
    while (input.Left() > 0) {
        auto saver = _instances.find(input.ReadInt());
        SerializerInput::Place next;
        if (!input.BeginReadSize(next)) continue;
        if (saver != _instances.end()) records.emplace_back(saver->second, input.Here());
        input.SetPosition(next);
    }
    for (const auto& [saver, payload] : records) {
        input.SetPosition(payload);
        if (saver) Log::Try([&] { saver->Load(serializer, input); }, saver);
    }
}

bool StaticSaverBase::ChildOfRecursive(const Transform* parent, const Transform* child) {
    while (child && child != parent) child = child->Parent();
    return child;
}

void StaticSaverBase::Describe(TypeBuilder<StaticSaverBase>& type) {
    type.Name("Game", "Zandrel.Custom.StaticSaverBase");
    type.Base<Component>();
    type.Field("ID", &StaticSaverBase::ID);
}
template struct Registered<StaticSaverBase>;

namespace {
const bool isStaticSaverChecked = ContentCheck::Add<StaticSaverBase>([](StaticSaverBase& saver, ContentCheck& check) {
    for (StaticSaverBase* earlier : check.All<StaticSaverBase>()) {
        if (earlier == &saver) break;
        if (earlier->ID == saver.ID)
            return check.Report(saver, "ID", "the saver on " + check.PathOf(earlier->Owner()) + " has this ID too");
    }
});
}
