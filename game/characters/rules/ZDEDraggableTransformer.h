#pragma once
#include <vector>
#include "game/characters/CharacterTypes.h"
#include "game/core/objects/ZDBehaviour.h"
#include "game/core/sockets/ZDSocketTag.h"

class ZDECharacterController;

/// Gives a thing a pose and a look of its own in each type of socket, if need be only for some dolls or postures.
/// What it was like before is saved with it, so that it can be undone after a load too.
class ZDEDraggableTransformer : public ZDBehaviour {
public:
    struct DT_TransformModule {
        bool checkCharacterBodyType = false;
        CharacterBodyType bodyType = CharacterBodyType::Adult;
        bool checkCharacterGender = false;
        CharacterGender characterGender = CharacterGender::Male;
        bool checkCharacterState = false;
        CharState characterState = CharState::Standing;
        SensitiveType socketTag;
        Vec2 position{};
        float rotation = 0;
        float scale = 1;
        FlipDirection flip = FlipDirection::None;  // only stored
        bool ignoreThisSocket = false;             // refuses what it matches
        Ref<SceneObject> go;                       // shown instead of `defaultGO`

        bool Matches(const ZDSocket& socket) const;
        static void Describe(TypeBuilder<DT_TransformModule>& type);
    };

    Ref<ZDDraggableObject> draggable;
    bool applyAsOverride = false;                    // poses the thing itself, not only its sprites
    std::vector<DT_TransformModule> transformators;  // the first that matches counts
    Vec2 oPosition{}, oPosition2{};                  // before the pose: of the thing, and of its sprites
    Ref<SceneObject> defaultGO;

    void Apply(ZDSocket* socket);  // as if that socket had just received it
    bool IgnoreInterogation(ZDSocket* socket);
    const DT_TransformModule* CheckBeforeTransform(const ZDSocket* socket) const;

protected:
    void Wake() override;
    void OnEnabled() override;
    void Start() override;

private:
    float oRotation = 0, oRotation2 = 0;
    float oScale = 1, oScale2 = 1;
    bool hasOriginals = false;  // from a receive to the removal; saved
    Ref<ZDECharacterController> character;

    void OnReceived(Object* sender, ZDSocket* socket);
    void OnRemoved(Object* sender, ZDSocket* socket);
    void CharacterStateChanged(CharState posture);
    void Follow(ZDECharacterController* doll);
    void SetOriginals();
    void RestoreOriginals();
    void ChangeTransform(const DT_TransformModule* module);
    void ShowDefault();

    static void Describe(TypeBuilder<ZDEDraggableTransformer>& type);
    friend TypeAccess;
};
