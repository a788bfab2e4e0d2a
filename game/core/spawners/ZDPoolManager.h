#pragma once
#include <list>
#include <vector>
#include "engine/core/Question.h"
#include "engine/physics/ColliderLock.h"
#include "game/core/world/ManagerSingleton.h"

class ZDBehaviour;
class ZDDraggableObject;
class ZDIdentifier;

/// Knows every numbered object of the scene and decides what becomes of one that leaves play: a spawner
/// may take it, a visitor from another game goes home, a draggable comes home after half a minute (see
/// `ComingHome`), anything else is hidden.
class ZDPoolManager : public ManagerSingleton<ZDPoolManager> {
public:
    using ShouldAccept = bool (*)(SceneObject&);

    /// Keeps an object invisible and out of the way for a while, then puts it back and lets it grow.
    class ObjectIntroAnimation {
    public:
        static constexpr float startOffsetTime = 30;

        explicit ObjectIntroAnimation(ZDDraggableObject* draggable);
        Ref<ZDDraggableObject> Draggable() const { return draggable; }
        bool Update();  // true when finished
        void Finish();

    private:
        float instanceCreationTime = 0;
        float speed = 0;
        Ref<ZDDraggableObject> draggable;
        ColliderLock outOfReach;  // while it grows

        void Arrive();
    };

    Ref<SceneObject> foodParticle, cookParticle;
    Ref<AudioClip> sleepAudioGeneral, sleepAudioGirl, sleepAudioBaby;

    int Order() const override { return 60; }
    void HandleAwake() override;
    void HandleUpdate() override;

    void AddItem(ZDIdentifier* identifier);
    void RemoveItem(ZDIdentifier* identifier);

    // Inactive objects of this game, by number. `maxCount` 0: no limit.
    Ref<SceneObject> GetObject(int32_t objID);
    std::vector<Ref<SceneObject>> GetObjectsFromList(const std::vector<int32_t>& objectsID, int maxCount = 0,
                                                     ShouldAccept shouldAccept = nullptr);
    // Direct children, by number.
    std::vector<Ref<SceneObject>> GetObjectsFromChild(const std::vector<int32_t>& objectsID, Transform& transform,
                                                      int maxCount = 0, ShouldAccept shouldAccept = nullptr);
    Ref<SceneObject> GetObjectFromChild(int32_t objectID, Transform& transform);

    // Asked about everything that leaves play; an answer of false means "I have taken it".
    template <class L, class M> void StartListenToDestroy(L* listener, bool (M::*action)(ZDBehaviour*)) {
        onDestroyDraggable.Add(listener, action);
    }
    template <class L, class M> void StopListenToDestroy(L* listener, bool (M::*action)(ZDBehaviour*)) {
        onDestroyDraggable.Remove(listener, action);
    }
    void DestroySceneObject(ZDBehaviour* obj);  // the end of ZDBehaviour::DestroyMe
    void AfterObjectDestroy(ZDDraggableObject* draggable);
    void BeforeSave();  // no save stores a half-grown object

private:
    struct IdentifierHolder {
        int32_t ID;
        Ref<ZDIdentifier> Identifier;
    };

    Question<ZDBehaviour*> onDestroyDraggable;
    std::vector<IdentifierHolder> objects;  // by ID, once sorted
    bool requireSort = false;
    std::list<ObjectIntroAnimation> objectAnimations;  // one may be added while another one is told

    void CheckIfSorted();

    static void Describe(TypeBuilder<ZDPoolManager>& type);
    friend TypeAccess;
};
