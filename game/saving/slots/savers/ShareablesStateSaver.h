#pragma once
#include <unordered_map>
#include <vector>
#include "engine/core/math/Vec2.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/saving/slots/savers/SceneSummarySaver.h"

class ZDShareItem;

/// Keeps in the slot where the dolls are, and puts them back there. Places go by their identifiers, so a doll in a
/// place without one is not remembered. Visitors from other locations stay on the shelf.
class ShareablesStateSaver : public SceneSummarySaver {
public:
    struct SmallGameState {
        struct ObjectState {
            int32_t ParentID = 0;  // the identifier of what it stands on or sits in
            int32_t ID = 0;        // its `staticObjectID`
            Vec2 Pos{};            // in the world
            float ZRotation = 0;

            static void Describe(TypeBuilder<ObjectState>& type);
        };
        std::vector<ObjectState> ObjectStates;  // by ascending `ID`

        static void Describe(TypeBuilder<SmallGameState>& type);
    };

    ShareablesStateSaver() : SceneSummarySaver("ObjectsState") {}

    static SmallGameState GetState();
    static void LoadState(const SmallGameState& state);

protected:
    void Start() override;
    std::string Summary() override;

private:
    using ShareItemMap = std::unordered_map<int32_t, Ref<ZDShareItem>>;

    void LoadFromSlot();
    static void RemoveIfBadParent(const SmallGameState& state, const ShareItemMap& items);
    static void AddToOriginalSockets(const SmallGameState& state, const ShareItemMap& items,
                                     const IdentifierDictionary& places);

    static void Describe(TypeBuilder<ShareablesStateSaver>& type);
    friend TypeAccess;
};
