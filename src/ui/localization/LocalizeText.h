/*
 * Translates a list of text elements in one pass. When the object starts, UpdateLocalizedText gets
 * the localization service and, for each field, turns its key and arguments into the text to show.
 * The two classes at the end fix the kind of text element.
 */
#pragma once

#include "engine/text/Font.h"
#include "engine/ui/UiText.h"
#include "engine/ui/WorldText.h"
#include "localization/LocalizationKey.h"

namespace Quenlow::Zimbary::Localization {

// Sets text elements to texts in the user's language when its object starts. A later change of the language
// does not update them.
template <class Text>
class LocalizeText : public Engine::Component {
public:
    struct LocalizationField {
        Engine::Handle<Text> TextField;
        LocalizationKey Key;
        std::vector<std::string> Args;
    };

    std::vector<LocalizationField> _localizationFields;
    Engine::Handle<Engine::Font> _japaneseFont;
    Engine::Handle<Engine::Font> _koreanFont;

    const std::vector<LocalizationField>& LocalizationFields() const { return _localizationFields; }

    const Engine::Handle<Engine::Font>& JapaneseFont() const { return _japaneseFont; }

    const Engine::Handle<Engine::Font>& KoreanFont() const { return _koreanFont; }

    // Can be called again, for instance after a change of language, since it reads the keys and
    // arguments anew. Each field must have a text element.
    void UpdateLocalizedText() {
        const auto system = Gameplay::Utils::ServiceLocator::Get<LocalizationSystem>();
        for (const LocalizationField& field : _localizationFields)
            field.TextField->SetText(system->Localize(field.Key, field.Args));
    }

    void OnStarted() override { UpdateLocalizedText(); }
};

class LocalizeUiText final : public LocalizeText<Engine::UiText> {};

class LocalizeWorldText final : public LocalizeText<Engine::WorldText> {};

}
