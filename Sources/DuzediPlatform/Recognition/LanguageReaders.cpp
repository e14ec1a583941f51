#include "Recognition/LanguageReaders.h"

#include "Recognition/ParallelWork.h"
#include "Recognition/TesseractReader.h"
#include "Recognition/TextLanguage.h"
#include "Text/TextCharacters.h"

#include <algorithm>
#include <array>
#include <map>
#include <mutex>

namespace duzedi {

namespace {

/// Readers that wait for the next line; each takes a moment to load.
class ReaderPool {
public:
    explicit ReaderPool(const QStringList &languages)
        : m_languages(languages)
    {
    }

    [[nodiscard]] std::optional<ReadLine> read(const QImage &picture, const QRect &line, const std::stop_token &stop)
    {
        std::optional<TesseractReader> reader = take();
        if (!reader)
            return std::nullopt;
        auto read = reader->readLine(picture, line, stop);
        const std::lock_guard lock(m_mutex);
        m_idle.push_back(std::move(*reader));
        return read;
    }

private:
    std::optional<TesseractReader> take()
    {
        {
            const std::lock_guard lock(m_mutex);
            if (!m_idle.empty()) {
                TesseractReader reader = std::move(m_idle.back());
                m_idle.pop_back();
                return reader;
            }
        }
        return TesseractReader::open(m_languages);
    }

    QStringList m_languages;
    std::mutex m_mutex;
    std::vector<TesseractReader> m_idle;
};

struct Letters {
    int all = 0;
    int beyondASCII = 0;
    int cjk = 0;
};

Letters lettersOf(const ReadLine &line)
{
    Letters letters;
    for (const ReadCharacter &character : line.characters) {
        for (const char32_t code : character.text.toUcs4()) {
            letters.all += isAlphanumeric(code);
            letters.beyondASCII += code > 0x7f && isAlphanumeric(code);
            letters.cjk += isCJK(code);
        }
    }
    return letters;
}

/// Where accents were lost, the words still tell it.
QStringList languageToldBy(const ReadLine &line)
{
    QString text;
    for (const ReadCharacter &character : line.characters)
        text += character.text;
    const std::optional<QString> language = languageOf(text);
    return language && *language != QLatin1String("zh-Hant") ? languagesBeyondNetworks({*language}) : QStringList();
}

/// The networks read an accent as a bare letter and leave out what they don't know, all without a doubt. Tesseract
/// doubts what isn't in its language; only simplified characters it takes for the traditional ones.
bool isBetter(const ReadLine &byTesseract, const ReadLine &byNetworks)
{
    constexpr float sure = 0.8F;
    const Letters letters = lettersOf(byTesseract);
    if (letters.beyondASCII == 0 || byTesseract.confidence < sure)
        return false;
    const bool isWholeToNetworks = letters.cjk > 0 && lettersOf(byNetworks).all >= letters.all;
    return !isWholeToNetworks || byTesseract.confidence > byNetworks.confidence;
}

}

QStringList languagesBeyondNetworks(const QStringList &languages)
{
    struct Language {
        QLatin1String tag;
        QLatin1String data;
    };
    static constexpr std::array known{
        Language{QLatin1String("zh-Hant"), QLatin1String("chi_tra")},
        Language{QLatin1String("zh-TW"), QLatin1String("chi_tra")},
        Language{QLatin1String("zh-HK"), QLatin1String("chi_tra")},
        Language{QLatin1String("ja"), QLatin1String("jpn")},
        Language{QLatin1String("ko"), QLatin1String("kor")},
        Language{QLatin1String("fr"), QLatin1String("fra")},
        Language{QLatin1String("de"), QLatin1String("deu")},
        Language{QLatin1String("es"), QLatin1String("spa")},
        Language{QLatin1String("bo"), QLatin1String("bod")},
    };
    QStringList data;
    for (const QString &tag : languages) {
        const auto language = std::find_if(known.begin(), known.end(), [&](const Language &candidate) {
            return tag == candidate.tag || tag.startsWith(candidate.tag + QLatin1String("-"));
        });
        if (language != known.end() && !data.contains(language->data))
            data << language->data;
    }
    return data;
}

void readInLanguages(std::vector<ReadLine> &lines, const QImage &picture, const QStringList &tesseractLanguages,
                     const std::stop_token &stop)
{
    std::map<QStringList, std::vector<ReadLine *>> linesByLanguages;
    for (ReadLine &line : lines) {
        QStringList languages = tesseractLanguages + languageToldBy(line);
        languages.removeDuplicates();
        if (!languages.isEmpty())
            linesByLanguages[languages].push_back(&line);
    }
    for (const auto &[languages, candidates] : linesByLanguages) {
        ReaderPool readers(languages);
        (void)doInParallel(candidates.size(), [&, &candidates = candidates](std::size_t index) {
            ReadLine &line = *candidates[index];
            // Accents and tails may stand out of the box.
            const double margin = 0.2 * line.box.height();
            const QRectF box = line.box.adjusted(0, -margin, 0, margin);
            auto read = readers.read(picture, box.toAlignedRect() & picture.rect(), stop);
            if (read && isBetter(*read, line))
                line = std::move(*read);
            return read.has_value();
        });
    }
}

}
