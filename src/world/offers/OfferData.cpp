/*
 * Decides whether offers are still valid by parsing their expiry text and comparing it with the
 * device's local clock. The checks go through GetRemainingTimeInSeconds, and an empty expiry text
 * is handled before anything is parsed. Nothing is cached, so the answer can change from one call
 * to the next.
 */
#include "world/offers/OfferData.h"

#include <tuple>

namespace Quenlow::Zimbary::Gameplay::Store {

using namespace std::chrono;

namespace {

// The number formed by the digits at the positions where the format has this letter.
int NumberAt(std::string_view text, std::string_view format, char letter) {
    // For the letter H, the text "T17:" contributes 1 and then 1 * 10 + 7 = 17. A letter that the
    // format lacks gives 0. The text must already have passed HasForm, since neither its length
    // nor its digits are checked here.
    int number = 0;
    for (std::size_t i = 0; i < format.size(); ++i) {
        if (format[i] == letter)
            number = number * 10 + (text[i] - '0');
    }
    return number;
}

bool HasForm(std::string_view text, std::string_view format) {
    constexpr std::string_view DigitLetters = "yMdHmsf";
    // The comparison also fails if the lengths differ, so a text that is too short or too long is
    // rejected.
    return std::ranges::equal(text, format, [&](char unit, char letter) {
        return DigitLetters.find(letter) != DigitLetters.npos ? unit >= '0' && unit <= '9' : unit == letter;
    });
}

Engine::LocalTime ParseDateTime(std::string_view text) {
    // The length alone picks the format: 20 characters mean the short one, and anything else is
    // tried as the one with fractions.
    const std::string_view format = text.size() == OfferData::DATE_FORMAT.size()
                                        ? OfferData::DATE_FORMAT
                                        : OfferData::DATE_FORMAT_COMPLETE;
    if (HasForm(text, format)) {
        const auto numberAt = [&](char letter) { return NumberAt(text, format, letter); };
        const year_month_day date(year(numberAt('y')), month(static_cast<unsigned>(numberAt('M'))),
            day(static_cast<unsigned>(numberAt('d'))));
        // HasForm only proves that there are digits; this rejects values such as month 13 or hour
        // 24. The two digits of the fraction are hundredths, so 25 becomes 250 milliseconds.
        if (date.ok() && date.year() > 0y && numberAt('H') < 24 && numberAt('m') < 60 && numberAt('s') < 60)
            return local_days(date) + hours(numberAt('H')) + minutes(numberAt('m')) + seconds(numberAt('s')) +
                   milliseconds(10 * numberAt('f'));
    }
    throw Engine::FormatError("String '" + std::string(text) + "' was not recognized as a valid DateTime.");
}

}

std::int64_t OfferData::GetRemainingTimeInSeconds() const {
    if (ExpiresAt.empty())
        return 0;
    return duration_cast<seconds>(ParseDateTime(ExpiresAt) - Engine::Clock::LocalNow()).count();
}

bool OfferData::IsValidOfferData() const {
    // The empty text is tested first because an unlimited offer has 0 seconds remaining, which
    // would otherwise count as expired.
    return ExpiresAt.empty() || GetRemainingTimeInSeconds() > 0;
}

bool OfferData::IsValidOfferDataRecursive() const {
    return IsValidOfferData() || (PreviousOffer && PreviousOffer->IsValidOfferData());
}

const OfferData& OfferData::GetFirstValidOfferOnChain() const {
    // If no offer is valid, the last one of the chain is returned, so the result may be expired.
    // The reference belongs to this offer or its chain.
    return IsValidOfferData() || !PreviousOffer ? *this : PreviousOffer->GetFirstValidOfferOnChain();
}

bool operator==(const OfferData& a, const OfferData& b) {
    const auto membersOf = [](const OfferData& offer) {
        return std::tie(offer.Id, offer.Revision, offer.Product, offer.Tags, offer.Price, offer.ExpiresAt);
    };
    // The negations turn the pointers into truth values, so this part differs if exactly one offer
    // has a previous one. Previous offers are then compared by value, not by address.
    if (membersOf(a) != membersOf(b) || !a.PreviousOffer != !b.PreviousOffer)
        return false;
    return !a.PreviousOffer || *a.PreviousOffer == *b.PreviousOffer;
}

}
