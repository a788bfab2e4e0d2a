#pragma once
#include "engine/render/order/Sortable.h"

namespace engine {

/// Draws everything at and below its object as one unit of the group above. While disabled it does
/// not exist: its content sorts in the group above.
class SortingGroup : public Sortable {
protected:
    Kind SortedAs() const override { return Kind::Group; }

private:
    static void Describe(TypeBuilder<SortingGroup>& type);
    friend TypeAccess;
};

}
