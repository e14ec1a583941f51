#include "Editor/Window/EditorResult.h"

#include "Editor/Painting/AnnotatedImage.h"
#include "Imaging/PictureFile.h"

namespace duzedi {

tl::expected<EditorResult, EditorFailure> renderResult(const CanvasState &state)
{
    return renderFinishedImage(state)
        .map([](const QImage &image) {
            return EditorResult{image, {}};
        })
        .map_error([](ScreenshotEditorError error) {
            return EditorFailure{error, {}};
        });
}

tl::expected<EditorResult, EditorFailure> saveResult(const CanvasState &state, const QString &folder)
{
    return renderResult(state).and_then([&](EditorResult result) {
        return savePicture(result.image, ExportKind::screenshot, folder, Date::now())
            .map([&](const QUrl &file) {
                return EditorResult{result.image, file};
            })
            .map_error([](const FileError &error) {
                return EditorFailure{ScreenshotEditorError::encodeFailed, error.text()};
            });
    });
}

}
