#include "engine/render/order/Sortable.h"
#include <utility>
#include "engine/core/TypeBuilder.h"
#include "engine/render/order/SortingGroup.h"
#include "engine/render/order/SortingTree.h"

namespace engine {

SortingNumber& SortingNumber::operator=(int number) {
    if (std::exchange(value, number) != number && owner.sorted) SortingTree::Get().NoteMoved(*owner.sorted);
    return *this;
}

Sortable::~Sortable() {
    if (sorted) SortingTree::Get().Remove(*this);
}

void Sortable::OnEnabled() {
    if (!sorted) sorted = &SortingTree::Get().Add(*this);
    SortingTree::Get().Enter(*sorted);
}

void Sortable::OnDisabled() {
    if (sorted) SortingTree::Get().Leave(*sorted);
}

void Sortable::SortAnew() {
    if (!sorted || !sorted->IsInTree()) return;
    SortingTree::Get().Leave(*sorted);
    SortingTree::Get().Enter(*sorted);
}

void Sortable::Describe(TypeBuilder<Sortable>& type) {
    type.Name("Engine", "Sortable");
    type.Base<Component>();
    type.Property("sortingLayer", &Sortable::Layer, &Sortable::SetLayer);
    type.Property("sortingOrder", &Sortable::Order, &Sortable::SetOrder);
}

void SortingGroup::Describe(TypeBuilder<SortingGroup>& type) {
    type.Name("Engine", "SortingGroup");
    type.Base<Sortable>();
}

}

template struct Registered<engine::Sortable>;
template struct Registered<engine::SortingGroup>;
