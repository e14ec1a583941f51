#pragma once

namespace duzedi {

/// What a person does with a floating card. All but `copy`, `open`, `reveal` and `saveOrReveal` end in taking the card
/// away, which is up to whoever carries them out.
enum class FloatingThumbnailAction {
    copy,
    saveOrReveal, // saves a temporary file; shows a saved one in the file manager
    open,
    reveal,
    pin,
    annotate,
    hide, // also when the card's time is over
    deleteFile,
    retainedAfterDrag, // another program has taken a copy; the file stays
};

}
