#pragma once
#include <string>
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

struct IVelmiraMapStoreHelper;
class VelmiraMap;

/// A destination on the map: a scene, one of its rooms, or another app. A tap sends the map's balloon there.
/// Its object carries the store helpers that say which app it belongs to.
class VelmiraMapGame : public Component {
public:
    Ref<SceneObject> glow;        // on while the balloon flies here
    Ref<SceneObject> comingSoon;  // its label shows `gameName`
    Ref<SceneObject> mapPart;     // hidden while the app is missing
    Ref<Button> gameButton;
    Ref<Picture> gameButtonImage, titleImage;
    std::string gameName, sceneName;
    std::string roomName;  // empty: the whole scene or app
    Ref<Sprite> bannerActivatedSprite, enabledIcon;
    Event<bool> OnAnimationStarted;

    virtual void OpenStoreLink();
    virtual bool IsMapGameInstalled();
    virtual void OpenMapGame();
    virtual void Initialize(VelmiraMap* velmiraMap);

    bool AnimationStarted() const { return _animationStarted; }  // to whichever entry: taps are ignored
    void SetAnimationStarted(bool started) { _animationStarted = started; }
    void UpdateMap();
    void ClickedOnButton();
    void BalloonAnimationCompleted(VelmiraMapGame* velmiraMapGame);

private:
    Ref<VelmiraMap> _currentVelmiraMap;
    Ref<IVelmiraMapStoreHelper> _iVelmiraMapStoreHelper;
    std::string _currentActiveScene;
    bool _animationStarted = false;

    bool IsOfThisApp();
    bool IsWhereWeAre();
    Ref<Label> NameLabel() const;
    void FlyHere();

    static void Describe(TypeBuilder<VelmiraMapGame>& type);
    friend TypeAccess;
};
