#pragma once
#include <string>
#include <utility>
#include "engine/core/TypeOf.h"
#include "engine/scene/fwd.h"

namespace engine {

class Type;

/// Whether an object of the content has a name, in the way in which the code looks for it.
using HasName = bool (*)(const SceneObject& object, const std::string& name);

namespace NameOf {
bool Object(const SceneObject& object, const std::string& name);
bool PartOfObject(const SceneObject& object, const std::string& part);  // stands in its name, in any letter case
bool Tag(const SceneObject& object, const std::string& tag);
bool File(const SceneObject&, const std::string& name);  // a scene, blueprint or data asset
}

/// A name that a class asks the content for. It is stated once, beside the code that uses it:
///
///     static const ContentName<Campfire> Hearth("Hearth"), Wood("Wood", NameOf::Tag);
///     ...
///     if (socket->Owner().name == Hearth) Light();
///
/// When the content uses that class, but nothing there has the name any more, the content check reports it.
template <class T> struct ContentName : std::string {
    explicit ContentName(std::string name, HasName has = NameOf::Object);
};

void SeekInContent(const Type& asker, const std::string& name, HasName has);

template <class T> ContentName<T>::ContentName(std::string name, HasName has) : std::string(std::move(name)) {
    SeekInContent(TypeOf<T>(), *this, has);
}

}
