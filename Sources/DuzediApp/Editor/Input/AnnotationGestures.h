#pragma once

#include "Editor/Canvas/CanvasState.h"

/// The pointer on annotations. A press starts a gesture, drags carry it on, the release ends it with one step that can
/// be taken back. Points are view points.
namespace duzedi {

/// The frame and the handles around the text that is typed, or else selected. Returns whether something was grabbed.
bool pressTextChrome(CanvasState &state, Point point);
/// The other handles of the selected annotation.
bool pressAnnotationHandle(CanvasState &state, Point point);
/// The topmost annotation. A double click on a text starts typing in it.
bool pressAnnotation(CanvasState &state, Point point, int clickCount);
/// The bare picture: something new with the selected tool.
void pressPicture(CanvasState &state, Point point);

void dragAnnotations(CanvasState &state, Point point);
void releaseAnnotations(CanvasState &state);

}
