#include "engine/render/Sortable.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SortedPlace.h"
#include "engine/render/SortingGroup.h"

namespace engine {

int SortingNumber::changes = 0;

Sortable::~Sortable() {
    if (sorted) sorted->Abandon();
}

void Sortable::OnEnabled() {
    if (!sorted) sorted = new SortedPlace(this);
    sorted->Enter();
}

void Sortable::OnDisabled() {
    if (sorted) sorted->Leave();
}

void Sortable::SortAnew() {
    if (!sorted || !sorted->IsIn()) return;
    sorted->Leave();
    sorted->Enter();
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
