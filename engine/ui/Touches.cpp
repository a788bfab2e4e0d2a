#include "engine/ui/Touches.h"
#include <algorithm>
#include <cmath>
#include <ranges>
#include <string>
#include <vector>
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/math/Rect.h"
#include "engine/device/Fingers.h"
#include "engine/render/order/DrawOrder.h"
#include "engine/render/order/Sortable.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Fingertip.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/InputField.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/Surroundings.h"
#include "engine/ui/TouchReceiver.h"
#include "engine/ui/UIRectangle.h"

namespace engine {

namespace {

/// A finger that the interface has, and who hears what of it.
struct Press {
    int finger;
    Ref<SceneObject> forUp, forExit, forClick, forDrag;
    double start;
    bool isOver = true;  // the one who hears of its exit
    bool isDrag = false;
};

std::vector<Press> presses;
double restsUntil = 0;

struct Click {
    Ref<SceneObject> on;
    Vec2 screen;
    double time = -INFINITY;
    bool opensSomething = false;
};
Click lastClick;

template <class T> bool Hears(const Component& component) {
    return component.IsAlive() && component.IsEnabled() && component.Owner().IsActiveInHierarchy() &&
           dynamic_cast<const T*>(&component);
}

/// The nearest object with a component for that kind of event.
template <class T> Ref<SceneObject> HearerAbove(const Graphic* element) {
    for (const Transform* place = element ? &element->Place() : nullptr; place; place = place->Parent())
        for (const Component* component : place->Owner().Components())
            if (Hears<T>(*component)) return &place->Owner();
    return nullptr;
}

template <class T, class F> void Tell(const Ref<SceneObject>& object, F tell) {
    if (!object) return;
    std::vector<Ref<Component>> hearers;  // each may change who is there
    object->AllOn(hearers);
    for (const Ref<Component>& component : hearers) {
        if (!component || !Hears<T>(*component)) continue;
        Log::Try([&] { tell(dynamic_cast<T&>(*component)); }, component);
    }
}

/// The first that fits, from front to back, of what lies on canvases that can be touched.
template <class F> Graphic* FirstElement(F fits) {
    for (auto entries : {DrawOrder::Overlay(), DrawOrder::Room()}) {
        for (const DrawOrder::Entry& entry : entries | std::views::reverse) {
            auto* element = entry.sheet ? dynamic_cast<Graphic*>(entry.renderer) : nullptr;
            if (!element || !element->takesTouch) continue;
            Ref<TouchReceiver> receiver = entry.sheet->Owner().Get<TouchReceiver>();
            if (receiver && receiver->IsEnabled() && fits(*element)) return element;
        }
    }
    return nullptr;
}

/// The nearest small button beside that pixel whose middle is free. Where another one is hit, only what lies on it.
Graphic* ButtonBeside(Vec2 screen, const Graphic* front) {
    const SceneObject* hit = Touches::TappedBy(front);
    Graphic* nearest = nullptr;
    float least = INFINITY;
    FirstElement([&](Graphic& element) {
        if (&element == front) return true;
        const SceneObject& owner = element.Owner();
        const Vec2 finger = Canvas::ToWorld(owner, screen);
        const float pixel = Canvas::ToWorld(owner, screen + Vec2{0, 1}).y - finger.y;
        const auto corners = owner.Get<UIRectangle>()->WorldCorners();
        const float away = Fingertip(finger, pixel).AwayFrom(corners[0], corners[2]);
        const SceneObject* button = away < least ? Touches::TappedBy(&element) : nullptr;
        if (!button || button == hit || (hit && !button->Place().IsPartOf(hit->Place()))) return false;
        const Vec2 middle = screen + (Vec2(corners[0] + corners[2]) / 2 - finger) / pixel;
        if (Touches::TappedBy(Touches::FrontAt(middle)) != button) return false;
        nearest = &element;
        least = away;
        return false;
    });
    return nearest;
}

/// With `isTaken` the interface has the finger already, whatever lies in the room where that has gone.
Graphic* MeantBy(Vec2 screen, bool isTaken) {
    Graphic* front = Touches::FrontAt(screen);
    Graphic* beside = ButtonBeside(screen, front);
    const bool isRooms = beside && !front && !isTaken && Touches::hitsRoom && Touches::hitsRoom(screen);
    return beside && !isRooms ? beside : front;
}

/// The second half of a double tap whose first one has closed, covered or moved what it hit. It means nobody who is
/// there now.
bool IsRestOfLastClick(Vec2 screen) {
    constexpr double DoubleTap = 0.35;
    if (Clock::Now() >= lastClick.time + DoubleTap || (screen - lastClick.screen).Length() > Fingertip::Width())
        return false;
    return !lastClick.on || Touches::TappedBy(Touches::MeantAt(lastClick.screen)) != lastClick.on.Get();
}

void Begin(const PointerEvent& event) {
    std::erase_if(presses, [&](const Press& press) { return press.finger == event.finger; });
    Graphic* element = Touches::MeantAt(event.screen);
    if (Clock::Now() < restsUntil || IsRestOfLastClick(event.screen)) return Fingers::Take(event.finger);
    InputField::PressedOn(element ? &element->Owner() : nullptr);
    Dropdown::PressedOn(element ? &element->Owner() : nullptr);
    if (!element) return;
    Fingers::Take(event.finger);
    presses.push_back({event.finger, HearerAbove<IPointerUp>(element), HearerAbove<IPointerExit>(element),
                       HearerAbove<IPointerClick>(element), HearerAbove<IPointerDrag>(element), Clock::Now()});
    Tell<IPointerDown>(HearerAbove<IPointerDown>(element), [&](IPointerDown& hearer) { hearer.PointerDown(event); });
}

void Hold(Press& press, const PointerEvent& event) {
    if (press.forExit) {
        bool wasOver = press.isOver;
        press.isOver = HearerAbove<IPointerExit>(MeantBy(event.screen, true)) == press.forExit;
        if (wasOver && !press.isOver)
            Tell<IPointerExit>(press.forExit, [&](IPointerExit& hearer) { hearer.PointerExit(event); });
    }
    if (event.screen != event.pressed || press.isDrag)
        Tell<IPointerDrag>(press.forDrag, [&](IPointerDrag& hearer) { press.isDrag |= hearer.PointerDrag(event); });
}

/// Two buttons pressed together would open two pages, one over the other.
bool IsSecondButtonAtOnce(const Press& press) {
    return lastClick.opensSomething && press.forClick != lastClick.on && press.start <= lastClick.time &&
           Clock::Now() < lastClick.time + Fingers::OneTap;
}

// A tap with two fingers is one click: the second one would shut again what the first has opened. So would a thumb that
// has rested there all the time. But a finger that comes later, as when two drum on an arrow, clicks by itself.
void ForgetFingersOfSameClick(const Press& clicked) {
    for (Press& other : presses)
        if (other.forClick == clicked.forClick && other.start < clicked.start + Fingers::OneTap)
            other.forClick = nullptr;
}

void End(Press& press, const PointerEvent& event, bool isCancelled) {
    if (!isCancelled && event.screen != event.pressed)  // the last stretch of its way
        Tell<IPointerDrag>(press.forDrag, [&](IPointerDrag& hearer) { press.isDrag |= hearer.PointerDrag(event); });
    bool isClick = !isCancelled && !press.isDrag && press.forClick &&
                   HearerAbove<IPointerClick>(MeantBy(event.screen, true)) == press.forClick;
    Tell<IPointerDrag>(press.forDrag, [&](IPointerDrag& hearer) { hearer.PointerDragEnd(event); });
    Tell<IPointerUp>(press.forUp, [&](IPointerUp& hearer) { hearer.PointerUp(event); });
    if (!isClick || IsSecondButtonAtOnce(press)) return;
    lastClick = {press.forClick, event.screen, Clock::Now()};
    ForgetFingersOfSameClick(press);
    Tell<IPointerClick>(press.forClick, [&](IPointerClick& hearer) {
        lastClick.opensSomething |= hearer.OpensSomething();
        hearer.PointerClick(event);
    });
}

}

Graphic* Touches::FrontAt(Vec2 screen) {
    return FirstElement([&](const Graphic& element) {
        const UIRectangle& rectangle = *element.Owner().Get<UIRectangle>();
        Vec2 local;
        if (!rectangle.ToLocal(screen, local) || !rectangle.OwnRect().Contains(local)) return false;
        Surroundings around = Surroundings::Of(element.Owner());
        return around.opacity > 0 && (!around.clip || around.clip->Contains(Canvas::ToWorld(element.Owner(), screen)));
    });
}

Graphic* Touches::MeantAt(Vec2 screen) { return MeantBy(screen, false); }

SceneObject* Touches::TappedBy(const Graphic* element) {
    Ref<SceneObject> hearer = HearerAbove<IPointerClick>(element);
    return hearer ? hearer.Get() : HearerAbove<IPointerDown>(element).Get();
}

void Touches::Rest(double seconds) {
    restsUntil = Clock::Now() + seconds;
    for (Press& press : presses) press.forClick = nullptr;
}

void Touches::Route() {
    for (size_t i = 0; i < Fingers::All().size(); ++i) {
        Finger finger = Fingers::All()[i];
        PointerEvent event{finger.id, finger.position, finger.start};
        if (finger.phase == FingerPhase::Began) {
            Begin(event);
            continue;
        }
        auto press = std::ranges::find(presses, finger.id, &Press::finger);
        if (press == presses.end()) continue;
        if (finger.phase != FingerPhase::Ended && finger.phase != FingerPhase::Cancelled) {
            Hold(*press, event);
            continue;
        }
        Press ended = *press;
        presses.erase(press);
        End(ended, event, finger.phase == FingerPhase::Cancelled);
    }
}

}
