#include "Shell/Texts/LocalizationStore.h"

namespace duzedi {

LocalizationStore &LocalizationStore::shared()
{
    static LocalizationStore store;
    return store;
}

QString LocalizationStore::text(L10nKey key) const
{
    return rawValue(key);
}

QString LocalizationStore::format(L10nKey key, const QVariantList &) const
{
    return text(key);
}

QString text(L10nKey key)
{
    return LocalizationStore::shared().text(key);
}

}
