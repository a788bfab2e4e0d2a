#pragma once
#include "game/saving/slots/savers/SceneSummarySaver.h"

class ScriptableFloatValue;
class ScriptableStringValue;

/// Keeps the last room in the slot, so that the play button leads each child to its own.
class RoomProgressSaver : public SceneSummarySaver {
public:
    struct RoomState {
        std::string RoomName;
        float RoomPercent = 0;

        static void Describe(TypeBuilder<RoomState>& type);
    };

    RoomProgressSaver() : SceneSummarySaver("RoomState") {}

protected:
    void Start() override;
    std::string Summary() override;

private:
    Ref<ScriptableFloatValue> _currentPercent;
    Ref<ScriptableStringValue> _currentRoom;

    static void Describe(TypeBuilder<RoomProgressSaver>& type);
    friend TypeAccess;
};
