/*
 * Tests the store's cards, the countdown on them, the scrolling list that holds them, and the
 * display of the player's gems. Offers are built in code, wrapped into cell data with a card
 * configuration, and shown either on a single card or through the list, which picks a template by
 * tags and a section by group. The clock and the turns are set by hand, so expiry times and scroll
 * positions can be compared with exact numbers. The list tests build on the card fixture and rely
 * on the fixed width of the cards.
 */
#include "store/cells/StaticScrollViewHelper.h"
#include "store/cells/StoreStaticScrollView.h"
#include "store/wallet/WalletView.h"
#include "ui/LocalizedUiTest.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace Quenlow::Zimbary::Gameplay::Store::ContentPassStore::ScrollView;
using Quenlow::Zimbary::Tools::TweenButton;
using Store::CurrencyPrice;
using Store::OfferData;
using Store::StoreCellConfiguration;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using WalletSystem::Currency;
using WalletSystem::Money;

namespace {

// Scroll positions in the list tests are multiples of this: a section that follows two cards
// begins at 800.
constexpr float CardWidth = 400;

Store::OfferPriceData Gems(int amount) {
    return CurrencyPrice{Money(Currency::HardCurrency, amount)};
}

OfferData Offer(std::string id, Store::OfferPriceData price, std::vector<std::string> tags = {}) {
    OfferData offer;
    offer.Id = std::move(id);
    offer.Price = std::move(price);
    // The tags are a valid, empty list when none are given, not a null pointer.
    offer.Tags = std::make_shared<const std::vector<std::string>>(std::move(tags));
    return offer;
}

// Records the ids of tapped offers in the order of the taps.
class Listener final : public Counted, public IStoreCellDelegate {
public:
    void OnCellSelected(const StoreCellData& data) override { Tapped.push_back(data.BaseOfferData->Id); }

    std::vector<std::string> Tapped;
};

// Builds one of four cards that differ just in the name of their root. The kind is a template
// argument, so that each kind is a plain function that can be handed to TemplateOf. Copies keep
// the name, which tells the list tests which template was chosen.
template <int Kind>
void BuildCell(SceneNode& root) {
    constexpr std::array Names = {"free", "small", "large", "special"};
    root.SetName(Names[Kind]);
    root.Add<UiImage>().Rectangle().SetSizeDelta({CardWidth, 300});
    // The layouts take the width of a card from here, which makes the positions in the list
    // predictable.
    root.Add<LayoutElement>().SetPreferredSize(Vector2(CardWidth, 300));
    auto& cell = root.Add<StoreCellView>();
    cell._priceKey = {"", "{0} gems"};
    cell._cellButton = root.Add<TweenButton>();
    cell._title = MakeText(root, "Title", "");
    cell._description = MakeText(root, "Description", "");
    cell._buttonPrice = MakeText(root, "Price", "");
    cell._fullPrice = MakeText(root, "Full price", "");
    cell._fullPriceObject = cell._fullPrice->Node();
    cell._discountPercent = MakeText(root, "Discount", "");
    cell._discountObject = cell._discountPercent->Node();
    UiText& time = MakeText(root, "Time", "");
    // The countdown starts hidden, and stays so for an offer without an end.
    time.Node().SetActive(false);
    cell._expiryObject = time.Node();
    cell._expiryCountdown = time.Node().Add<TimerViewController>();
    cell._expiryCountdown->_timerText = time;
}

}

// Texts without an entry in the tables show their fallbacks, and are logged.
class StoreCellTest : public LocalizedUiTest {
protected:
    StoreCellTest() { Log::SetPrinted(false); }

    // The configuration takes its id and texts from the offer, so this has to happen before the
    // offer is moved into the cell data. Cards holds on to the configurations for the rest of the
    // test.
    StoreCellData CellOf(OfferData offer, std::string group = "first") {
        const auto card = Make<StoreCellConfiguration>();
        card->_offerId = offer.Id;
        card->_localizationTitleKey = {"", "It is " + offer.Id};
        card->_localizationDescriptionKey = {"", "Gives {0}"};
        Cards.push_back(card);
        return {card, std::make_shared<const OfferData>(std::move(offer)), *Taps, std::move(group)};
    }

    // Adds another copy of the small card to the canvas with each call; earlier ones stay.
    StoreCellView& Show(OfferData offer) {
        StoreCellView& cell = Copy(TemplateOf<StoreCellView>(BuildCell<1>), Canvas->Node());
        cell.Init(CellOf(std::move(offer)));
        return cell;
    }

    // Gives "-" for a text whose node is hidden, so that one comparison covers both the text and
    // its visibility.
    static std::string ShownText(const Handle<UiText>& text) {
        return text->Node().IsActive() ? text->Text() : "-";
    }

    std::vector<Ref<StoreCellConfiguration>> Cards;
    const Ref<Listener> Taps = Make<Listener>();
    const Handle<Engine::Canvas> Canvas = MakeCanvas("Canvas");
};

TEST_F(StoreCellTest, ShowsWhatTheOfferCosts) {
    OfferData pack = Offer("pack", Gems(0));
    // The amount of gems in the product fills the {0} of the description, hence "Gives 100".
    pack.Product.Content.Currency = Money(Currency::HardCurrency, 100);
    StoreCellView& cell = Show(pack);
    EXPECT_EQ(cell._title->Text(), "It is pack");
    EXPECT_EQ(cell._description->Text(), "Gives 100");
    EXPECT_EQ(cell._buttonPrice->Text(), "0 gems");
    EXPECT_EQ(ShownText(cell._discountPercent), "-");
    EXPECT_EQ(ShownText(cell._fullPrice), "-");
    Turn();
    Click(cell);
    EXPECT_THAT(Taps->Tapped, ElementsAre("pack"));

    // The price is 0 gems and 30 coins. Showing the gems alone would make the offer look free.
    const CurrencyPrice coins{
        Money(Money::Prices{{Currency::HardCurrency, 0}, {Currency::SoftCurrency, 30}})};
    EXPECT_EQ(Show(Offer("coins", coins))._buttonPrice->Text(), "---") << "not free";
    EXPECT_EQ(Show(Offer("nothing", CurrencyPrice{}))._buttonPrice->Text(), "---");
    EXPECT_EQ(Show(Offer("phone", Store::IAPPrice{{"", "x"}}))._buttonPrice->Text(), "---");
}

TEST_F(StoreCellTest, ShowsADiscountAndWhenItEnds) {
    const auto discount = [](int price, int previous) {
        OfferData offer = Offer("hat", Gems(price));
        offer.PreviousOffer = std::make_shared<const OfferData>(Offer("hat-before", Gems(previous)));
        return offer;
    };

    struct Case {
        int Price;
        int Previous;
        const char* Percent;
    };

    // Because of single precision, 10, 30 and 60 percent become one more.
    for (const Case& example : {Case{75, 100, "25% off"}, Case{100, 100, "0% off"}, Case{0, 100, "100% off"},
             Case{120, 100, "-20% off"}, Case{90, 100, "11% off"}, Case{70, 100, "31% off"},
             Case{40, 100, "61% off"}, Case{5, 0, "-"}}) {
        StoreCellView& cell = Show(discount(example.Price, example.Previous));
        EXPECT_EQ(ShownText(cell._discountPercent), example.Percent);
        EXPECT_EQ(ShownText(cell._fullPrice).substr(0, 4), example.Previous ? "100 " : "-");
        EXPECT_EQ(ShownText(cell._expiryCountdown->_timerText), "-");
    }

    // From 20:00 to the end at 23:30 there are 3 hours and 30 minutes left.
    Clock::SetUtcNow(std::chrono::sys_days(std::chrono::year(2030) / 5 / 6) + std::chrono::hours(20));
    OfferData today = discount(50, 100);
    today.ExpiresAt = "2030-05-06T23:30:00Z";
    StoreCellView& cell = Show(today);
    EXPECT_EQ(ShownText(cell._expiryCountdown->_timerText), "03hr30m");
    // Midnight is past the end, so the card falls back to the price of the previous offer, 100
    // instead of 50.
    Clock::SetUtcNow(std::chrono::sys_days(std::chrono::year(2030) / 5 / 7));
    EXPECT_EQ(Show(today)._buttonPrice->Text(), "100 gems") << "it is over";
}

TEST_F(StoreCellTest, ACountdownIsUpdatedOnceASecondOrAMinute) {
    SceneNode& node = NewNode("Timer");
    node.SetActive(false);
    UiText& text = MakeText(Canvas->Node(), "Time", "");
    auto& timer = node.Add<TimerViewController>();
    timer._timerText = text;
    timer._prefixText = "in {0}";
    timer._animationObject = NewNode("Hurry");
    // The animation object appears when the remaining time reaches this value: it is hidden at 62
    // seconds and active at 59.
    timer.SetAnimationStartTime(59);
    int ends = 0;
    timer.RegisterTimerIsOverCallback([&] { ++ends; });
    timer.SetupRemainingTime(62);
    node.SetActive(true);
    Turn();
    EXPECT_EQ(text.Text(), "in 01m02s");
    EXPECT_FALSE(timer._animationObject->IsActive());
    Turn(0.5, 8);
    EXPECT_EQ(text.Text(), "in 59s");
    EXPECT_TRUE(timer._animationObject->IsActive());
    // 42 turns of 1.5 seconds make 63 seconds, more than the time that is left.
    Turn(1.5, 42);
    EXPECT_EQ(ends, 1);
    Turn(1.5, 4);
    EXPECT_EQ(ends, 1) << "it has stopped";

    timer.StartTimer();
    // 90000 seconds are one day (86400) and one hour (3600). The text changes at once, without a
    // turn.
    timer.SetupRemainingTime(90'000);
    EXPECT_EQ(text.Text(), "in 01d01hr");
    // The new prefix reveals when the text is next written. With this much time left that happens
    // once a minute: not within 50 seconds, but within 80.
    timer._prefixText = "";
    Turn(10, 5);
    EXPECT_EQ(text.Text(), "in 01d01hr");
    Turn(10, 3);
    // After the update, 58 or 59 minutes remain beyond the full day. The hours are zero and left
    // out, so the minutes follow the day directly.
    EXPECT_EQ(text.Text().substr(0, 4), "01d5") << "units that are zero are skipped";
}

// --- The list ---

class StoreListTest : public StoreCellTest {
protected:
    // Makes three sections in a window that is 1000 units wide.
    StoreListTest() {
        auto& window = AddWidget<UiImage>(*Canvas, "Window");
        window.Rectangle().Place({0, 0}, {1000, 300}, {600, 400});
        auto& content = AddWidget<HorizontalLayout>(window, "Content");
        // With the pivot at the left edge, the content's x is 0 at the start and becomes negative
        // as the list scrolls to later cards.
        content.Rectangle().SetPivot({0, 0.5f});
        content.Rectangle().SetPlace({0, 0}, {0, 1}, {}, {});
        // The content grows with its cards in width, while its height follows the window.
        content.Node().Add<ContentFitter>().SetFits(true, false);
        Area = window.Node().Add<ScrollArea>();
        Area->SetContent(content.Rectangle());
        Area->SetVertical(false);
        List = window.Node().Add<StoreStaticScrollView>();
        List->_scrollRect = Area;
        const StoreCellTemplates::Variants small{{"default", &TemplateOf<StoreCellView>(BuildCell<1>)},
            {"special", &TemplateOf<StoreCellView>(BuildCell<3>)}};
        // The outer key is the kind of card and the inner one its variant. "currency" shares the
        // variants of "small", whereas "free" and "large" have just a default.
        List->_templates = {
            {{"free", {{"default", &TemplateOf<StoreCellView>(BuildCell<0>)}}}, {"small", small},
                {"currency", small}, {"large", {{"default", &TemplateOf<StoreCellView>(BuildCell<2>)}}}}};
        for (const char* const group : {"first", "second", "third"}) {
            auto& section = AddWidget<HorizontalLayout>(content, group);
            section.Rectangle().SetPivot({0, 0.5f});
            List->StoreGroups.Set(group, section.Rectangle());
        }
    }

    std::vector<std::string> Shown(const std::string& group) const {
        std::vector<std::string> names;
        for (const Handle<SceneNode>& card : List->StoreGroups.At(group)->Node().Children())
            names.push_back(card->Name());
        return names;
    }

    // Makes one card for each name, so repeating a group widens its section by 400. The turn lets
    // the layouts settle before a test reads or changes the position.
    void Fill(std::vector<std::string> groups) {
        std::vector<StoreCellData> cells;
        for (std::string& group : groups)
            cells.push_back(CellOf(Offer("x", Gems(1)), std::move(group)));
        List->Generate(std::move(cells));
        Turn();
    }

    float Place() const { return Area->Content()->AnchoredPosition().x; }

    Handle<ScrollArea> Area;
    Handle<StoreStaticScrollView> List;
};

TEST_F(StoreListTest, TagsChooseTheCardAndGroupsTheSection) {
    List->EnableNeededGroups({"third"});
    const auto tagged = [&](std::vector<std::string> tags, std::string group) {
        return CellOf(Offer("x", Gems(1), std::move(tags)), std::move(group));
    };
    // An offer without tags gets the small card. "free" has no special variant and uses its
    // default. With "currency", "large" and "special" together, "currency" decides the kind, which
    // does have a special variant. The unknown group is logged, and the cards after it are still
    // made.
    List->Generate({tagged({}, "first"), tagged({"free", "special"}, "first"), tagged({}, "unknown"),
        tagged({"currency", "large", "special"}, "second"), tagged({"large"}, "second")});
    EXPECT_THAT(Shown("first"), ElementsAre("small", "free"));
    EXPECT_THAT(Shown("second"), ElementsAre("special", "large"));
    EXPECT_THAT(Logged(LogLevel::Exception), Contains(HasSubstr("unknown")));
    // This section was not among the needed groups, but it is active now that it has received
    // cards.
    EXPECT_TRUE(List->StoreGroups.At("first")->Node().IsActive());
    List->Generate({});
    Turn();
    EXPECT_THAT(Shown("first"), ElementsAre());
}

TEST_F(StoreListTest, CardsThatStayTheSameKeepTheirPictures) {
    OfferData today = Offer("today", Gems(50));
    today.ExpiresAt = "2030-05-06T23:30:00Z";
    today.PreviousOffer = std::make_shared<const OfferData>(Offer("always", Gems(100)));
    Clock::SetUtcNow(std::chrono::sys_days(std::chrono::year(2030) / 5 / 6));
    const StoreCellData sold = CellOf(Offer("sold", Gems(1)));
    const StoreCellData changing = CellOf(today);
    const StoreCellData staying = CellOf(Offer("staying", Gems(1)));
    List->Generate({sold, changing, staying});
    const auto cards = [this] { return List->StoreGroups.At("first")->Node().Children(); };
    const auto before = cards();
    Clock::SetUtcNow(std::chrono::sys_days(std::chrono::year(2030) / 5 / 7));
    // The data of the changing offer is the same as before and just the clock has moved past its
    // end, so comparing the data alone would leave the old price on the card.
    List->Generate({changing, staying});
    Turn();
    const auto after = cards();
    ASSERT_EQ(after.size(), 2u);
    EXPECT_EQ(after[0]->Get<StoreCellView>()->_buttonPrice->Text(), "100 gems") << "The discount has ended.";
    // The card has moved from third to second place and is still the same node.
    EXPECT_EQ(after[1], before[2]);
}

TEST_F(StoreListTest, ScrollsToASectionUnlessThePlayerScrollsElsewhere) {
    // Seven cards are 2800 units wide in a window of 1000, so positions range from 0 to -1800. The
    // second section begins at -800 and the third at -1200.
    Fill({"first", "first", "second", "third", "third", "third", "third"});
    List->GoToGroup("second", false);
    Turn(0.01, 5);
    EXPECT_LT(Place(), 0);
    EXPECT_GT(Place(), -800);
    Turn(0.05, 10);
    // The gradual movement comes to rest 0.64 units short of the section, at -799.36, while the
    // instant one further down lands on it.
    EXPECT_NEAR(Place(), -800 + 0.64f, 0.01f);

    List->GoToGroup("third", false);
    List->GoToGroup("first", false);
    Turn(0.05, 20);
    EXPECT_NEAR(Place(), -0.64f, 0.01f) << "the latest request counts";
    // Both positions lie 200 units outside the range, so the area is already springing back when
    // the request arrives.
    for (const float pulled : {200.0f, -2000.0f}) {
        Area->Content()->SetAnchoredPosition({pulled, 0});
        Turn(0.01);
        List->GoToGroup("second", false);
        Turn(0.01, 40);
        EXPECT_NEAR(Place(), -800 + 0.64f, 0.01f) << "also while it springs back";
    }
    List->GoToGroup("third", true);
    EXPECT_NEAR(Place(), -1200, 0.01f);
    List->GoToGroup("second", true);

    List->GoToGroup("first", false);
    Turn(0.01, 2);
    // Pulls the content further left while it is on its way to the first section. Had the
    // scrolling gone on, it would end close to 0.
    Drag(MiddleOf(*Area), MiddleOf(*Area) - Vector2(300, 0));
    Turn(0.05, 20);
    EXPECT_LT(Place(), -700) << "a drag stops the scrolling";
}

TEST_F(StoreListTest, ContentThatFitsIntoTheWindowDoesNotScroll) {
    // Two cards take 800 of the window's 1000 units, so there is nowhere to scroll to, be it
    // gradually or instantly.
    Fill({"first", "second"});
    for (const bool instant : {false, true}) {
        List->GoToGroup("second", instant);
        Turn(0.05, 10);
        EXPECT_EQ(Place(), 0);
    }
}

TEST_F(StoreListTest, ScrollsAnItemToTheMiddle) {
    Fill({"first", "first", "second", "third", "third", "third"});
    const Handle<ScrollArea> area = Area;
    const auto& section = List->StoreGroups.At("second");
    StaticScrollViewHelper::FocusOnItem(area, section);
    // The section spans 800 to 1200, so its middle is at 1000. Bringing that to the window's
    // middle at 500 takes a shift of -500.
    EXPECT_NEAR(Place(), -500, 0.01f);
    StaticScrollViewHelper::FocusAtPoint(area, {0, 0});
    EXPECT_NEAR(Place(), 0, 0.01f);
    const RoutineHandle movement =
        List->StartRoutine(StaticScrollViewHelper::FocusOnItemCoroutine(area, section, 2));
    Turn(0.25);
    Turn(0.01);
    // After about a quarter of a second, three quarters of the way are done: -375, give or take
    // 15.
    EXPECT_NEAR(Place(), -500 * 0.75f, 15);
    Turn(0.25, 3);
    EXPECT_NEAR(Place(), -500, 0.01f);
    // The handle turns false once the routine has ended.
    EXPECT_FALSE(movement);
}

// --- The wallet ---

TEST_F(StoreCellTest, TheWalletFollowsTheGems) {
    const auto service = Make<ProfileSystem::PrivateProfileService>();
    // The view is given just its text, so the profile has to be registered before the view is
    // added.
    Utils::ServiceLocator::Add(service);
    const Ref<ProfileSystem::PrivateProfile> profile = service->Profile();
    profile->SetWallet(Money(Currency::SoftCurrency, 7));
    UiText& text = MakeText(Canvas->Node(), "Gems", "?");
    text.Node().Add<UI::WalletView>()._hardCurrency = text;
    Turn();
    EXPECT_EQ(text.Text(), "0") << "coins don't count";
    profile->SetWallet(Money(Currency::HardCurrency, 125));
    EXPECT_EQ(text.Text(), "125");
    // The node carries both the text and the view. The change of the wallet after its destruction
    // must no longer reach either of them.
    Destroy(text.Node());
    Turn();
    profile->SetWallet(Money(Currency::HardCurrency, 5));
}
