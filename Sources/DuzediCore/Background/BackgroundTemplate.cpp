#include "Background/BackgroundTemplate.h"

#include <algorithm>

namespace duzedi {

namespace {

/// A picture in the background steps back behind the cover's screenshot.
void quietenPicture(BackgroundComposition &composition, const BackgroundImageAdjustment &customImage,
                    const BackgroundImageAdjustment &wallpaper)
{
    if (composition.source.as<BackgroundSource::CustomImage>())
        composition.imageAdjustment = customImage;
    else if (composition.source.as<BackgroundSource::DesktopWallpaper>())
        composition.imageAdjustment = wallpaper;
}

}

const std::array<BackgroundTemplate, 5> &BackgroundTemplate::all()
{
    using Id = BackgroundTemplatePreset;
    using Frame = BackgroundFrameStyle;
    static constexpr std::array<BackgroundTemplate, 5> templates{
        {{Id::xPost, {1200, 628}, Frame::browserDark, 64, 60, 20},
         {Id::linkedInPost, {1200, 627}, Frame::browserLight, 72, 58, 20},
         {Id::productHuntGallery, {1270, 760}, Frame::browserLight, 72, 56, 22},
         {Id::wechatCover, {900, 383}, Frame::none, 64, 46, 18},
         {Id::xiaohongshuCover, {1080, 1440}, Frame::none, 96, 44, 18}}};
    return templates;
}

BackgroundComposition applied(BackgroundTemplatePreset id, BackgroundComposition composition)
{
    const BackgroundTemplate &chosen = BackgroundTemplate::all().at(static_cast<std::size_t>(id));
    composition.aspectPreset = CanvasAspectPreset::custom(chosen.canvas.width, chosen.canvas.height);
    composition.padding = chosen.padding;
    composition.shadowStrength = chosen.shadowStrength;
    composition.cornerRadius = chosen.cornerRadius;
    composition.frameStyle = chosen.frameStyle;
    composition.appliedTemplateID = id;
    composition.alignment = CanvasAlignment::center;
    composition.contentOffset = {};
    if (chosen.frameStyle != BackgroundFrameStyle::none)
        composition.windowShadowMode = WindowShadowMode::keep;
    if (id == BackgroundTemplatePreset::wechatCover) {
        quietenPicture(composition, {0.97, 1, 1.01}, {0.94, 4, 1.02});
    } else if (id == BackgroundTemplatePreset::xiaohongshuCover) {
        quietenPicture(composition, {0.92, 3, 1.02}, {0.86, 10, 1.04});
        composition.alignment = CanvasAlignment::top; // room for a title below
        composition.contentOffset = {0, -composition.padding};
    }
    return composition;
}

}
