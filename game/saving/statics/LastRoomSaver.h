#pragma once
#include <string>
#include "game/saving/statics/StaticSaverBase.h"

class ScriptableFloatValue;
class ScriptableStringValue;

/// Keeps the last room of a location with the world of the child who plays, so that a title's play button leads nobody
/// to where a sibling was.
class LastRoomSaver : public StaticSaverBase {
public:
    struct Place {
        std::string room;
        float percent = 0;

        static void Describe(TypeBuilder<Place>& type);
    };

protected:
    void Start() override;
    void Save(USerializer& serializer, SerializerOutput& output) override;
    void Load(USerializer& serializer, SerializerInput& input) override;

private:
    Ref<ScriptableStringValue> _lastRoom;
    Ref<ScriptableFloatValue> _lastRoomPercent;

    void BeforeLoad();

    static void Describe(TypeBuilder<LastRoomSaver>& type);
    friend TypeAccess;
};
