#pragma once
#include <vector>
#include "game/core/identifiers/RComponent.h"
#include "game/core/identifiers/RSceneObject.h"
#include "game/core/objects/ZDBehaviour.h"

/// Stretches lines between pairs of objects: a leash, the strings of a puppet.
class ZDELineFollow : public ZDBehaviour {
public:
    struct LineData {
        RComponent line;  // a LineRenderer
        RSceneObject start, end;
        static void Describe(TypeBuilder<LineData>& type);
    };

    std::vector<LineData> lineData;
    int order = 0;        // the lines' sorting order, when positive
    bool canRun = false;  // it follows; when it starts so, also after a load, until it is stopped

    void ConnectLine();
    void FollowLine(float time);  // 0: until StopFollow
    void StopFollow();

protected:
    void Start() override;

private:
    Routine YFollow(float time);

    static void Describe(TypeBuilder<ZDELineFollow>& type);
    friend TypeAccess;
};
