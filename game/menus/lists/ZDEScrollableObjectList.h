#pragma once
#include "game/core/objects/ZDBehaviour.h"
#include "game/menus/lists/ScrollableItem.h"

class ZDRoom;
class ZDClickableObject;

/// Shows the children of an object page by page, the last child first. While it runs each of them sits in a wrapper
/// that it moves; for a save they are put back under their parent, so the list stores nothing but its page.
class ZDEScrollableObjectList : public ZDBehaviour {
public:
    enum class enumTemplateUsage : int32_t { None, Sequential, Random };
    enum class enumSlideType : int32_t { None, Horizontal, Vertical, HorizontalLerp, VerticalLerp };
    enum class emumEffectType : int32_t { None, Scale };

    Ref<SceneObject> objectsParent;
    Ref<ZDClickableObject> rightButton, leftButton;
    enumTemplateUsage templateUsage = enumTemplateUsage::None;
    std::vector<Ref<SceneObject>> templates;  // decorations, of which each object gets one
    float pause = 1;                          // least time between two changes of page
    int colsPerPage = 2, rowsPerPage = 2;
    float colsDistance = 1, rowsDistance = 1;
    bool showing = true;
    bool scrollEntirePage = true;  // or a column at a time
    float speedMultiplier = 1;
    int currentPage = 0;
    bool loop = false;
    bool persistentObjects = false;  // they keep their physics on the move
    Ref<AudioClip> scrollAudio;
    float scrollVolume = 0;
    float slideOffset = 4;
    enumSlideType slideIn = enumSlideType::None, slideOut = enumSlideType::None;
    float slideSpeed = 2;
    bool monoDirection = false;  // paging back slides the same way as paging on
    AnimationCurve scaleCurve = ScrollableItem::EaseInOut();
    emumEffectType effectIn = emumEffectType::None, effectOut = emumEffectType::None;
    float scaleSpeed = 1;
    bool isStatic = false;  // is not taken apart for saves
    bool canChangePage = true;

    void ShowNext(Object* sender, Vec2 position);
    void ShowPrevious(Object* sender, Vec2 position);
    void ShowPage(int newPage, float overrideSpeed, bool silent, bool force);
    void TurnTo(int newPage) { ShowPage(newPage, 1, false, false); }
    void ShowPageByItemIndex(int itemIndex);
    void ShowHide(bool show);
    void ShowHideToggle() { ShowHide(!showing); }
    bool DoShow() const;            // shown, and nothing moves
    int GetTrueIndex(int newPage);  // makes it the current page, within the ends, and answers its first item
    void AddItem(SceneObject* object);

    void OnBeforeSave();
    void BeforeRoomSave(ZDRoom* room);
    void OnAfterLoad();  // harmless when repeated

protected:
    void Wake() override;
    void Start() override;
    void Update() override;

private:
    bool inited = false;
    std::vector<ScrollableItem> items;
    Ref<SceneObject> container;  // of the wrappers
    int currentIndex = -1;       // of the first item shown
    int scrollDir = 1;
    double timer = 0;  // earliest time of the next change

    void ShowHidePage(bool show, int first, float overrideSpeed);
    void ShowHideItem(bool show, ScrollableItem& item, Vec3 position, float overrideSpeed) const;

    static void Describe(TypeBuilder<ZDEScrollableObjectList>& type);
    friend TypeAccess;
};
