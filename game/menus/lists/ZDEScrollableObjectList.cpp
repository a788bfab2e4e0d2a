#include "game/menus/lists/ZDEScrollableObjectList.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"

static constexpr float SpeedOfNoTime = 10000;

void ZDEScrollableObjectList::Wake() {
    using Self = ZDEScrollableObjectList;
    if (!objectsParent) {
        const std::string error1 = "<color=#004488ff><b>", error2 = "</b></color>";
        Log::Error(error1 + "Objects Parent is null. Please add a reference to a Transform that holds the objects." +
                       error2,
                   this);
        return SetEnabled(false);
    }
    ZDSharing& sharing = ZDSharing::Instance();
    sharing.onBeforeSave.Add(this, &Self::OnBeforeSave);
    sharing.beforeRoomSave.Add(this, &Self::BeforeRoomSave);  // also when a room is kept as it was built
    sharing.onAfterLoad.Add(this, &Self::OnAfterLoad);
    sharing.onAfterSave.Add(this, &Self::OnAfterLoad);  // not every save is followed by a load
    if (rightButton) rightButton->OnPointerDown.Add(this, &Self::ShowNext);
    if (leftButton) leftButton->OnPointerDown.Add(this, &Self::ShowPrevious);
    container = &SceneObject::Create("RUNTIME LIST", &Owner());
    Kit::NeverSave(container);
}

void ZDEScrollableObjectList::Start() {
    if (!inited) OnAfterLoad();
}

void ZDEScrollableObjectList::Update() {
    for (ScrollableItem& item : items) item.Update();
}

// ---- building and taking apart

void ZDEScrollableObjectList::OnAfterLoad() {
    inited = true;
    const std::vector<Transform*>& children = objectsParent->Place().Children();
    while (!children.empty()) AddItem(&children.back()->Owner());
    timer = -1;
    const bool silent = true, force = true;
    ShowPage(currentPage, SpeedOfNoTime, silent, force);
    ShowHide(showing);
}

void ZDEScrollableObjectList::AddItem(SceneObject* object) {
    SceneObject& wrapper = SceneObject::Create(object->name, container);
    int wrappers = static_cast<int>(container->Place().Children().size());
    Ref<SceneObject> decoration;
    if (templateUsage == enumTemplateUsage::Sequential)
        decoration = Kit::At(templates, Kit::Wrapped(wrappers, Kit::Count(templates)));
    else if (templateUsage == enumTemplateUsage::Random) decoration = Kit::AnyOf(templates);
    if (decoration) Copy(*decoration, &wrapper);
    items.emplace_back(wrapper, *object, persistentObjects);
}

void ZDEScrollableObjectList::OnBeforeSave() {
    if (isStatic) return;
    for (; !items.empty(); items.pop_back()) {
        ScrollableItem& last = items.back();
        last.EnableDisableColliders(true);
        // What a finger has carried off stays where it is now.
        if (last.item && last.item->Place().Parent() == &last.parent->Place())
            last.item->Place().SetParent(&objectsParent->Place(), Keep::Local);
        DestroyNow(last.parent);
    }
    currentIndex = -1;
}

void ZDEScrollableObjectList::BeforeRoomSave(ZDRoom*) { OnBeforeSave(); }

// ---- paging

bool ZDEScrollableObjectList::DoShow() const {
    return showing && std::ranges::none_of(items, [](const auto& item) { return item.DoPos() || item.DoScale(); });
}

void ZDEScrollableObjectList::ShowNext(Object*, Vec2) {
    if (DoShow()) TurnTo(currentPage + 1);
}

void ZDEScrollableObjectList::ShowPrevious(Object*, Vec2) {
    if (DoShow()) TurnTo(currentPage - 1);
}

void ZDEScrollableObjectList::ShowPageByItemIndex(int itemIndex) {
    if (!showing || colsPerPage * rowsPerPage == 0) return;
    currentPage = itemIndex / (colsPerPage * rowsPerPage);
    TurnTo(currentPage);
}

void ZDEScrollableObjectList::ShowHide(bool show) {
    showing = show;
    Kit::Show(container, show);
}

int ZDEScrollableObjectList::GetTrueIndex(int newPage) {
    int step = scrollEntirePage ? std::max(colsPerPage * rowsPerPage, 1) : 1;
    int pages = (Kit::Count(items) + step - 1) / step;
    int lastPage = pages - (scrollEntirePage ? 1 : colsPerPage);
    scrollDir = newPage > currentPage ? 1 : -1;
    if (newPage < 0) currentPage = loop ? lastPage : 0;
    else if (newPage > lastPage) currentPage = loop ? 0 : lastPage;
    else currentPage = newPage;
    return step * currentPage;
}

void ZDEScrollableObjectList::ShowPage(int newPage, float overrideSpeed, bool silent, bool force) {
    if ((!showing && !force) || !canChangePage || colsPerPage <= 0 || rowsPerPage <= 0) return;
    if (!Clock::Reached(timer)) return;
    timer = Clock::Now() + pause;
    int first = GetTrueIndex(newPage);
    if (first < 0 || (first == currentIndex && !force)) return;
    if (int lastColumn = Kit::Count(items) - colsPerPage; !scrollEntirePage && first > lastColumn) {
        currentPage = lastColumn;
        return;
    }
    if (currentIndex >= 0) ShowHidePage(false, currentIndex, overrideSpeed);
    ShowHidePage(true, first, overrideSpeed);
    if (!silent) Kit::PlaySound(scrollAudio, scrollVolume);
    currentIndex = first;
}

// The grid lies around the list's origin, and is filled from its lowest row up.
void ZDEScrollableObjectList::ShowHidePage(bool show, int first, float overrideSpeed) {
    for (int i = 0; i < colsPerPage * rowsPerPage && Kit::Has(items, first + i); ++i) {
        float column = static_cast<float>(i % colsPerPage) - static_cast<float>(colsPerPage - 1) / 2;
        float row = static_cast<float>(i / colsPerPage) - static_cast<float>(rowsPerPage - 1) / 2;
        ShowHideItem(show, items[first + i], {column * colsDistance, row * rowsDistance, 0}, overrideSpeed);
    }
}

void ZDEScrollableObjectList::ShowHideItem(bool show, ScrollableItem& item, Vec3 position, float overrideSpeed) const {
    using enum enumSlideType;
    item.positionSpeed = speedMultiplier * slideSpeed * overrideSpeed;
    item.scaleSpeed = speedMultiplier * scaleSpeed * overrideSpeed;
    item.off = !show;
    item.scaleCurve = scaleCurve;

    enumSlideType slide = show ? slideIn : slideOut;
    item.linear = slide != HorizontalLerp && slide != VerticalLerp;
    Vec3 direction = slide == Horizontal || slide == HorizontalLerp ? Vec3{1, 0, 0} : Vec3{0, 1, 0};
    Vec3 way = direction * (slideOffset * static_cast<float>(monoDirection ? 1 : scrollDir));
    if (slide == None) item.positionSpeed = show ? 0.01f : 0.1f;  // a move too small to be seen

    if (show) {
        item.SetPosition(position + (slide == None ? Vec3{0, 0.01f, 0} : way), position);
        item.SetScale(effectIn == emumEffectType::Scale ? 0 : 1);
    } else {
        item.SetPosition(slide == None ? position + Vec3{0, 0.001f, 0} : position - way);
        if (effectOut == emumEffectType::Scale) item.SetScale(1);
    }
}

static void Describe(TypeBuilder<ZDEScrollableObjectList::enumTemplateUsage>& type) {
    using enum ZDEScrollableObjectList::enumTemplateUsage;
    type.Name("Game", "Zandrel.Extensions.ZDEScrollableObjectList+enumTemplateUsage");
    type.Choice("None", None);
    type.Choice("Sequential", Sequential);
    type.Choice("Random", Random);
}
template struct Registered<ZDEScrollableObjectList::enumTemplateUsage>;

static void Describe(TypeBuilder<ZDEScrollableObjectList::enumSlideType>& type) {
    using enum ZDEScrollableObjectList::enumSlideType;
    type.Name("Game", "Zandrel.Extensions.ZDEScrollableObjectList+enumSlideType");
    type.Choice("None", None);
    type.Choice("Horizontal", Horizontal);
    type.Choice("Vertical", Vertical);
    type.Choice("HorizontalLerp", HorizontalLerp);
    type.Choice("VerticalLerp", VerticalLerp);
}
template struct Registered<ZDEScrollableObjectList::enumSlideType>;

static void Describe(TypeBuilder<ZDEScrollableObjectList::emumEffectType>& type) {
    using enum ZDEScrollableObjectList::emumEffectType;
    type.Name("Game", "Zandrel.Extensions.ZDEScrollableObjectList+emumEffectType");
    type.Choice("None", None);
    type.Choice("Scale", Scale);
}
template struct Registered<ZDEScrollableObjectList::emumEffectType>;

void ZDEScrollableObjectList::Describe(TypeBuilder<ZDEScrollableObjectList>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEScrollableObjectList");
    type.Base<ZDBehaviour>();
    type.Field("objectsParent", &ZDEScrollableObjectList::objectsParent);
    type.Field("rightButton", &ZDEScrollableObjectList::rightButton);
    type.Field("leftButton", &ZDEScrollableObjectList::leftButton);
    type.Field("templateUsage", &ZDEScrollableObjectList::templateUsage);
    type.Field("templates", &ZDEScrollableObjectList::templates);
    type.Field("pause", &ZDEScrollableObjectList::pause);
    type.Field("colsPerPage", &ZDEScrollableObjectList::colsPerPage);
    type.Field("rowsPerPage", &ZDEScrollableObjectList::rowsPerPage);
    type.Field("colsDistance", &ZDEScrollableObjectList::colsDistance);
    type.Field("rowsDistance", &ZDEScrollableObjectList::rowsDistance);
    type.Field("showing", &ZDEScrollableObjectList::showing);
    type.Field("scrollEntirePage", &ZDEScrollableObjectList::scrollEntirePage);
    type.Field("speedMultiplier", &ZDEScrollableObjectList::speedMultiplier);
    type.Field("currentPage", &ZDEScrollableObjectList::currentPage);
    type.Field("loop", &ZDEScrollableObjectList::loop);
    type.Field("persistentObjects", &ZDEScrollableObjectList::persistentObjects);
    type.Field("scrollAudio", &ZDEScrollableObjectList::scrollAudio);
    type.Field("scrollVolume", &ZDEScrollableObjectList::scrollVolume);
    type.Field("slideOffset", &ZDEScrollableObjectList::slideOffset);
    type.Field("slideIn", &ZDEScrollableObjectList::slideIn);
    type.Field("slideOut", &ZDEScrollableObjectList::slideOut);
    type.Field("slideSpeed", &ZDEScrollableObjectList::slideSpeed);
    type.Field("monoDirection", &ZDEScrollableObjectList::monoDirection);
    type.Field("scaleCurve", &ZDEScrollableObjectList::scaleCurve);
    type.Field("effectIn", &ZDEScrollableObjectList::effectIn);
    type.Field("effectOut", &ZDEScrollableObjectList::effectOut);
    type.Field("scaleSpeed", &ZDEScrollableObjectList::scaleSpeed);
    type.Field("isStatic", &ZDEScrollableObjectList::isStatic);
    type.Field("canChangePage", &ZDEScrollableObjectList::canChangePage);
    type.Method("ShowNext", &ZDEScrollableObjectList::ShowNext);
    type.Method("ShowPrevious", &ZDEScrollableObjectList::ShowPrevious);
    type.Method("ShowPage", &ZDEScrollableObjectList::ShowPage);
    type.Method("ShowPageByItemIndex", &ZDEScrollableObjectList::ShowPageByItemIndex);
    type.Method("ShowHide", &ZDEScrollableObjectList::ShowHide);
    type.Method("ShowHideToggle", &ZDEScrollableObjectList::ShowHideToggle);
    type.Method("DoShow", &ZDEScrollableObjectList::DoShow);
    type.Method("AddItem", &ZDEScrollableObjectList::AddItem);
}
template struct Registered<ZDEScrollableObjectList>;
