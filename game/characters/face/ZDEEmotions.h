#pragma once
#include <string>
#include <vector>
#include "game/characters/CharacterTypes.h"
#include "game/core/objects/ZDInteractive.h"

struct RoomInformations;
class ZDECharacterController;

/// How a doll feels, and the wheel to choose it from. A double tap or a long hold on the doll opens a ring of
/// portraits of this very doll, one for each emotion; a tap on one puts it on the face. Only one wheel of a scene is
/// open at a time, and no save holds an open one.
class ZDEEmotions : public ZDInteractive {
public:
    struct EmotionsObjects {
        Ref<SceneObject> objectUI;                 // the ring
        std::vector<Ref<SceneObject>> postitions;  // its slots; taps aim at the first child of each

        static void Describe(TypeBuilder<EmotionsObjects>& type);
    };

    /// "laugh", "sad" and "angry" in the name of `interior` choose eyes, brows and tears.
    struct EmotionData {
        Ref<Sprite> exterior, interior;
        Ref<AudioClip> clip;

        static void Describe(TypeBuilder<EmotionData>& type);
    };

    static constexpr float timeToDesactivate = 3;  // seconds that the ring waits for a choice, once no finger is on her
    static constexpr float defaultEyes1 = 0.4f, defaultEyebrows = 0.45f, defaultNose = 0.2f;  // heights in the head

    static std::vector<Ref<ZDEEmotions>> emotions;  // all wheels

    EmotionsObjects emotionsObjects;
    Ref<BoxCollider> spriteCollider;  // takes the fingers while the ring is open
    Ref<AudioClip> selectClip, showUIClip;
    std::string eyes = "OnCharacterController";  // stored only
    Ref<SpriteRenderer> eyebrowsRenderer;
    Ref<SpriteRenderer> cry;  // the tears
    Ref<SpriteRenderer> noseRenderer;
    Ref<SpriteRenderer> exterior;                       // the lips, which lipstick colours
    Ref<SpriteRenderer> interior;                       // the mouth between them
    std::string eyebrowsSpriteSetID, mouthSpriteSetID;  // stored only
    Ref<Sprite> angryEyebrow, normalEyebrow, sadEyebrow;
    float offsetMouths = 0, offsetEyes = 0, offsetTears = 0, offsetEyebrows = 0, offsetNose = 0;
    std::vector<EmotionData> datas;  // one for each slot; number 2 is the resting face
    Ref<Sprite> maskSprite;          // the shape that portraits are cut to

    bool IsActive() const { return isActive; }  // open, or opening
    void SetIsActive(bool active) { isActive = active; }

    void HandleBegin() { HandleBegin(this); }
    void HandleBegin(Object* sender);
    void HandleBegin(Object* sender, bool) { HandleBegin(sender); }
    void HandleBeginForced() { HandleBegin(this); }
    void HandleCharacterMouseDown(Object* sender);
    void HandleOnPointerStay(Vec2 screenPosition);
    void RoomChanged(RoomInformations* room);
    void HandleCharacterStatehanged(CharState state);
    int GetClosestToClick(Vec2 position) const;  // -1: no slot within a unit

    void UpdateFace(int index);  // -1: the last one again
    bool Shows(int index) const;
    void Personality();  // places brows, nose and tears by the offsets
    void ChangeNoseSprite(Sprite* tempNoseSprite);
    void ChangeNoseSpriteBack();
    static Vec3 PersonalityShifter(Vec3 position, float defaultValue, float offsetValue);
    float GetEyesDefaultPosition() const { return defaultEyes1; }
    Texture* GetEmotionTexture(int index);  // of the head as it is now, whatever the index; the caller owns it

protected:
    void Wake() override;
    void Start() override;
    void Update() override;
    void OnDisabled() override;
    void OnDestroyed() override;
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    bool isActive = false, animating = false;
    int lastEmotion = -1;
    Ref<ZDECharacterController> character;
    double openedAt = 0;
    double cooldown = 0;                     // no begin before this time
    std::vector<Ref<SceneObject>> faceCopy;  // the holders of the portraits
    std::vector<Ref<Object>> portraitAssets;
    bool Initialized = false;
    Ref<Sprite> noseSprite;

    Ref<ZDECharacterController> Character();
    void Begin(Vec2 position);
    void Initialize();
    bool MayAnswer();
    bool IsUnderRestingFinger();
    void Choose(int index);
    void Open();
    void Close();
    void CloseAtOnce();
    void HideRing();
    Routine ActivateEmotionsUI();
    Routine DesactivateEmotionsUI(bool doNotWait);

    // In ZDEEmotionsPortraits.cpp
    void TakePortraits();
    void HangPortrait(SceneObject& slot, Mesh* quad, Texture* picture, float headHeight);
    void DestroyPortraits();
    void SetUpSpriteRenderers();
    static void SortRenderers(std::vector<Ref<Renderer>>& renderers);
    static Mesh* CreteQuad();

    static void Describe(TypeBuilder<ZDEEmotions>& type);
    friend TypeAccess;
};
