#include "game/saving/statics/LastRoomSaver.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/values/ScriptableValue.h"
#include "game/serialization/field/USerializer.h"

void LastRoomSaver::Start() { ZDSharing::Instance().onBeforeLoad.Add(this, &LastRoomSaver::BeforeLoad); }

// The device remembers one last room for all children. Who has never been here begins at the entrance.
void LastRoomSaver::BeforeLoad() {
    ZDSharing::Instance().onBeforeLoad.Remove(this, &LastRoomSaver::BeforeLoad);  // only the first one begins a visit
    if (!ZDSharing::Instance().HasOwnList()) _lastRoom->SetValue(std::string());
}

void LastRoomSaver::Save(USerializer& serializer, SerializerOutput& output) {
    serializer.Serialize(output, Place{_lastRoom->Value(), _lastRoomPercent->Value()});
}

void LastRoomSaver::Load(USerializer& serializer, SerializerInput& input) {
    Place last;
    serializer.TryDeserialize(input, last);
    _lastRoom->SetValue(last.room);
    _lastRoomPercent->SetValue(last.percent);
}

void LastRoomSaver::Place::Describe(TypeBuilder<Place>& type) {
    type.Name("Game", "LastRoomSaver+Place");
    type.Field("room", &Place::room);
    type.Field("percent", &Place::percent);
}
template struct Registered<LastRoomSaver::Place>;

void LastRoomSaver::Describe(TypeBuilder<LastRoomSaver>& type) {
    type.Name("Game", "LastRoomSaver");
    type.Base<StaticSaverBase>();
    type.Field("_lastRoom", &LastRoomSaver::_lastRoom);
    type.Field("_lastRoomPercent", &LastRoomSaver::_lastRoomPercent);
}
template struct Registered<LastRoomSaver>;
