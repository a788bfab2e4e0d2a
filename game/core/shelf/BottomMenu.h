#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>
#include "game/core/world/SceneSingleton.h"

class RShareItem;
class ZDPhysics;
struct RoomInformations;

/// The shelf below the room, where dolls and pets are parked in groups. Opening it lowers the camera by the
/// height of its wall. One group stands in the row; all others wait far away. Dolls and pets decide for
/// themselves when they come and go, and nothing of the shelf is saved.
class BottomMenu : public SceneSingleton<BottomMenu> {
public:
    /// What belongs to a group of its own and has its origin above its feet.
    struct IMenuLayoutElement {
        virtual Vec2 GetOffsetInMenu() = 0;  // from its slot
        virtual std::string GetGroupString() = 0;

    protected:
        ~IMenuLayoutElement() = default;
    };

    /// Dolls alone have groups of their own.
    static bool IsDoll(const SceneObject& object) { return object.Get<IMenuLayoutElement>(); }

    /// A lock on or below a parked object, which may keep it in the hidden group.
    struct IMenuFilterVisibility {
        virtual bool CanShow() = 0;
        virtual bool CheckInitialGame() { return true; }  // false: the lock is another game's

    protected:
        ~IMenuFilterVisibility() = default;
    };

    /// The slots of the row: one for each child, evenly spaced around its origin.
    class MenuLayout {
    public:
        struct MenuEntry {
            float localOffset = 0;
            Ref<SceneObject> gameObject;
        };

        const std::vector<MenuEntry>& Entrys() const { return entrys; }
        const MenuEntry* GetMenuEntry(const SceneObject& target) const;  // null: not in the row

        // Both answer half the width of the row, with one spacing of margin.
        float Update(const Transform& parentTransform, float spaceBetwenObjects, int maxNumberOfObjects);
        static float CalculateEntrys(std::vector<MenuEntry>& entrys, float spaceBetwenObjects, int maxNumberOfObjects);
        void Cleanup(const Transform& parentTransform);

    private:
        std::vector<MenuEntry> entrys;
    };

    using Groups = std::map<std::string, std::vector<Ref<SceneObject>>, std::less<>>;

    static constexpr std::string_view HiddenGroup = "HIDDEN", DeleteGroup = "DELETE";
    static constexpr int OrderOnShelf = 32000;  // of what is parked
    static constexpr int numberOfWalls = 56;
    static constexpr float menuAnimationSpeed = 3;       // openings a second
    static constexpr float characterAnimationSpeed = 8;  // units a second, towards a slot

    Ref<Sprite> wall;        // one piece, hanging from its pivot; its height is the shelf's
    float maxOffset = 1.6f;  // how far a finger can pull the row past its end
    float yOffset = 0;
    float plankHeight = 0;  // lifts what has no `IMenuLayoutElement` and stands on its origin, as pets do
    Vec3 hidePosition{-999, -100, 0};
    float spaceBetwenObjects = 2;
    bool isVisible = false;  // open or opening
    bool isClosing = false;
    bool isSwapping = false;  // is closed for a moment, to show another group
    MenuLayout layout;
    std::string currentMenuGroup = "none";

    enum class Slot { First, Closest };
    enum class Arrival { Glide, Snap };
    /// An empty `group` is the one shown. Only what is meant for the open delete group is destroyed.
    void AddObjectToMenu(std::string_view group, SceneObject& obj, Slot slot, Arrival arrival);
    void AddCharacterToHiddenMenu(SceneObject& obj);
    void AddMenuGroup(std::string_view group);
    void MoveToNearestSlot(SceneObject& placeholder, float x);  // of something that is held at this world x

    // These look in every group, whichever is named: what has left the shelf is listed nowhere.
    bool RemoveIfInMenu(std::string_view group, SceneObject& obj);
    void RemoveObjectFromMenu(std::string_view group, SceneObject& obj);  // what it carries stays unsimulated
    bool ContainsObject(std::string_view group, const SceneObject& obj) const;
    bool ContainsObjectSlowCheck(const SceneObject& obj) const;

    Groups& GetMenuData() { return menuObjects; }
    const std::string& GetActiveGroup() const { return currentMenuGroup; }
    const std::string& CurrentMenuGroup() const { return currentMenuGroup; }
    void SetCurrentMenuGroup(const std::string& group) { currentMenuGroup = group; }  // without a rebuild
    bool IsVisible() const { return isVisible || isSwapping; }
    static bool IsCharacterRestricted(const SceneObject& obj, const std::vector<RShareItem>& lockedCharacterList);

    void ShowMenu();  // never in the start room
    void HideMenu(bool instant);
    void SetActiveMenuGroup(const std::string& group);
    void SwapGroups(const std::string& group);  // closes, and opens with that one

protected:
    void Wake() override;
    void Start() override;
    void LateUpdate() override;
    void OnDestroyed() override;

private:
    struct DisabledPhysics {
        Ref<SceneObject> parked;
        std::vector<Ref<ZDPhysics>> carried;
    };

    int maxNumberOfChars = 0;
    Ref<SceneObject> walls, objects;  // the parents of the wall's pieces and of the row
    float width = 0;                  // half of what the row needs on the screen
    float offsetX = 0;                // the way of this frame: a finger sets it, then it dies down
    float activeMenuYPos = 0;         // of the camera, while open
    float wallsWidth = 0;             // half the wall's length
    bool justSet = false;             // a finger has set `offsetX` in this frame
    Ref<SortingGroup> sortingGroup;
    Groups menuObjects;  // a name stays for good: the group buttons go by it
    std::vector<DisabledPhysics> _disabledPhysics;

    Vec2 WallSize() const;
    void SetupWalls();
    Routine YStart();

    void RebuildMenu();
    void AddToGroupInternal(SceneObject& obj, std::string_view group);
    void AddObjectToCurrentMenu(SceneObject& obj, Slot slot, Arrival arrival);
    Transform* GetClosest(Vec2 position) const;
    bool Unlist(const SceneObject& obj);
    void PutAway(SceneObject& obj) const;
    void EnableDisableMenuItemPhysics(SceneObject& obj, bool enable);
    float UpdateLayout();
    Vec2 PlaceInRow(const MenuLayout::MenuEntry& slot) const;

    bool ShouldHideMenu() const;
    void SortInFront(bool open);
    void SetHeights(float camera, float row);
    void StopAnimations();
    Routine YShowMenu();
    Routine YHideMenu();
    Routine YSwapMenu(std::string group);

    void Glide();
    void FollowView(float left, float right);
    void Slide(Vec2 delta);
    void HandleUnfocused(Object* sender);
    void CameraMoved(float x);
    void HideMenuClick(Vec2 position);
    void RoomChanged(RoomInformations* room);

    static void Describe(TypeBuilder<BottomMenu>& type);
    friend TypeAccess;
};
