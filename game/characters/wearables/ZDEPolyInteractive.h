#pragma once
#include <vector>
#include "game/characters/wearables/Previews.h"
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/SensitiveType.h"

class ZDELegCast;

/// One thing that is something else in each kind of socket: a cloth that is a cap on the head and a scarf on the neck.
/// Each variant has a picture and may have a behaviour, which is enabled only while a socket holds the thing. List
/// this component before those behaviours: it enables them in time for them to hear of the same receive.
class ZDEPolyInteractive : public ZDInteractive {
public:
    struct InteractiveModule {
        enum class PreviewType : int32_t {
            None,
            Simple,  // the held thing itself changes
            Faded    // a copy shows in the socket, and the held thing turns pale
        };

        SensitiveType socketTag;
        Ref<ZDInteractive> interactive;
        Ref<SceneObject> gameObject;  // its picture
        PreviewType preview = PreviewType::None;

        void Init() const;                                    // tells the behaviour which picture is its own
        void Set(bool active, bool asPreview = false) const;  // a preview leaves the behaviour alone

        static void Describe(TypeBuilder<InteractiveModule>& type);
    };

    Ref<SceneObject> renderer;               // the picture outside sockets; not the main sprite, which never shows
    std::vector<InteractiveModule> modules;  // the first that fits counts

    void Set(int index, bool asPreview);  // -1: no variant
    int GetIndex(ZDSocket* socket) const;
    SceneObject* GeneratePreview(int index, ZDSocket* socket);
    void OriginalRenderers(bool active, ZDSocket* socket);
    void DestroyPreview();
    void DisableFoldedStates();
    void StartFadeIn();
    void StartFadeOut();

protected:
    void Wake() override;
    void Start() override;
    void OnDisabled() override;
    void OnDestroyed() override;
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;
    void OnOverSocketExit(Object* sender, ZDSocket* socket) override;
    void OnOverSocketEnter(Object* sender, ZDSocket* socket) override;
    void OnOverSocketDrag(Object* sender, ZDSocket* socket) override;
    void OnRemovedFromSocket(Object* sender, ZDSocket* socket) override;

private:
    Vec2 draggableOffset{};
    Previews::Renderers originalRenderers;  // that the preview hides
    Ref<ZDDraggableObject> draggable;
    bool isPreview = false;
    int current = -1;  // saved: a cast on a leg is in no socket that could tell
    Ref<SceneObject> preview;
    int previewIndex = -1;
    Ref<ZDELegCast> previewLegCast;

    Ref<ZDInteractive> Variant(int index) const;
    void ShowCurrent();
    void ActAsPreview(bool active);
    void EndPreview();

    static void Describe(TypeBuilder<ZDEPolyInteractive>& type);
    friend TypeAccess;
};
