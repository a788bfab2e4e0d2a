#pragma once
#include <vector>
#include "game/core/identifiers/ZDIdentifierHolder.h"
#include "game/core/objects/ZDBehaviour.h"

class ZDIdentifier;

/// Makes a socket a bucket of water, which washes the bone in it. What is too large for it shrinks while it is inside.
class ZDEBucketForDinos : public ZDBehaviour {
public:
    struct ExceptionScaling {
        Vec3 scaling{};
        ZDIdentifierHolder exceptionItem;
        Vec3 defaultScale{};  // stored only

        static void Describe(TypeBuilder<ExceptionScaling>& type);
    };

    std::vector<ExceptionScaling> exceptions;

    bool ContainsItInTheList(const ZDIdentifier* identifier) { return GetException(identifier); }
    ExceptionScaling* GetException(const ZDIdentifier* identifier);

protected:
    void Start() override;

private:
    Ref<ZDSocket> socket;

    void HandleReceive(Object* sender, ZDDraggableObject* draggable);
    void HandleRemoved(Object* sender, ZDDraggableObject* draggable);
    void HandleBeforeSave();
    void WashAll();

    static void Describe(TypeBuilder<ZDEBucketForDinos>& type);
    friend TypeAccess;
};
