#pragma once
#include "engine/core/Ref.h"
#include "engine/render/fwd.h"
#include "engine/scene/Component.h"

namespace engine {

/// An int that the draw order depends on. It is used like any other, and tells the order when it changes.
class SortingNumber {
public:
    explicit SortingNumber(Sortable& owner) : owner(owner) {}
    SortingNumber(const SortingNumber&) = delete;
    SortingNumber& operator=(int number);
    SortingNumber& operator=(const SortingNumber& other) { return *this = other.value; }
    operator int() const { return value; }
    SortingNumber& operator+=(int more) { return *this = value + more; }
    SortingNumber& operator-=(int less) { return *this = value - less; }

private:
    Sortable& owner;
    int value = 0;
};

/// What has a place in the draw order: renderers, and groups that count as one of them.
class Sortable : public Component {
public:
    SortingNumber sortingLayer{*this};  // see SortingLayers
    SortingNumber sortingOrder{*this};

    ~Sortable() override;

protected:
    enum class Kind {
        Renderer,
        Group,   // sorts what it holds
        Sheet,   // a group that keeps tree order inside, and stands in no other sheet; disabled, it hides its content
        Overlay  // a sheet in front of all cameras, where a unit is a pixel
    };
    virtual Kind SortedAs() const = 0;
    /// What a group holds is left out of the pictures of other cameras.
    virtual bool IsShownBy(const Camera& camera) const {
        (void)camera;
        return true;
    }
    void SortAnew();  // when `SortedAs` would answer something else now, or a sheet was switched

    // A class that overrides these calls them too.
    void OnEnabled() override;
    void OnDisabled() override;

private:
    SortedPlace* sorted = nullptr;  // from the first time it was enabled on

    int Layer() const { return sortingLayer; }
    void SetLayer(int number) { sortingLayer = number; }
    int Order() const { return sortingOrder; }
    void SetOrder(int number) { sortingOrder = number; }
    static void Describe(TypeBuilder<Sortable>& type);
    friend TypeAccess;
    friend SortedPlace;
    friend SortingNumber;
    friend DrawOrder;
};

}
