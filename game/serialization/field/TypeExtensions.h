#pragma once
#include <string>
#include <vector>
#include "engine/core/Type.h"
#include "game/core/Engine.h"

/// What may be asked about the program's types, beside what they tell themselves.
namespace TypeExtensions {

std::string FullNameSafeFormat(const Type& type);  // letters, digits and "_": "Game_Pan_Lid", "Pool__Game_Pan"
std::string FullNameNiceFormat(const Type& type);  // "Game.Pan.Lid"
std::string FullNameNiceFormatAndNamespace(const Type& type);  // "Game.Game.Pan.Lid"

std::vector<const FieldInfo*> GetAllFields(const Type& type);  // its own first, then those of its bases
bool TypeRequiresComponents(const Type& type);                 // beside the transform, which every object has

bool CanGenerateSerializer(const Type& type);  // a value or an object, neither abstract, generic nor obsolete

bool IsObsolete(const Type& type);  // its own mark counts, not that of its base
void MarkObsolete(const Type& type);

/// Marks a class that is only kept for old files: `static const TypeExtensions::Obsolete<OldPan> mark;`
template <class T> struct Obsolete {
    Obsolete() { MarkObsolete(TypeOf<T>()); }
};

}
