/*
 * Uses each offer in a table through the game's own shops and popups and counts the uses that
 * change what the player owns. The test takes the first CountLeft of each offer as its limit, then
 * expects the same number left and the same number of uses on both days. The field now is the
 * clock: TryUse moves it by minutes, and the test sets it to the next noon. Begin must run first,
 * because it installs that clock and prepares the player.
 */
namespace Vantorix.Tests;

/// <summary>Uses everything that is limited per day until nothing is left, on two days.</summary>
public sealed class DailyLimitTests : GameTest
{
    const float WheelSeconds = 8;
    const float MatrixSeconds = 4;

    /// <param name="CountLeft">How often the player can still use it today, as the screen says.</param>
    /// <param name="Use">Opens the page and clicks on the button.</param>
    sealed record Offer(string Name, Func<int> CountLeft, Action Use);

    static readonly Offer[] Offers =
    [
        .. CreateBundles("Boss event", MiniEventShop.Bosses),
        .. CreateBundles("Stone event", MiniEventShop.Stones),
        .. Enumerable
            .Range(0, 3)
            .Select(static gift => new Offer(
                $"Roguelite gift {gift + 1}",
                () => int.Parse(OpenRogueliteShop().FreeGiftsLeftTexts[gift].Value.Split('/')[0]),
                () => OpenRogueliteShop().FreeGiftButtons[gift].Click()
            )),
        new("Lucky wheel", static () => LuckyWheelSpins.LeftToday, SpinForGold),
        new("Matrix", static () => MatrixBoard.PaidTurns, TakeMatrixTurn),
    ];

    DateTime now = Record.Noon;

    static IEnumerable<Offer> CreateBundles(string name, MiniEventShop shop) =>
        shop.Bundles.Select(
            (_, index) =>
                new Offer(
                    $"{name}, bundle {index + 1}",
                    () => shop.GetPurchasesLeftToday(index),
                    () => shop.Buy(index, static _ => { })
                )
        );

    /// <summary>
    /// Loads the hub again on each call, so the texts of the returned panel are current. The table
    /// takes the part before the slash: "2/3" would give 2.
    /// </summary>
    static UniverseXShopPanel OpenRogueliteShop()
    {
        Scenes.Load("UniverseXHub");
        Run(0.2f);
        UniverseXHubScreen hub = GameObject.FindFirst<UniverseXHubScreen>()!;
        hub.ClickShop();
        Run(0.1f);
        return hub.ShopPanel;
    }

    static void SpinForGold()
    {
        // Free turns come first, and do not count.
        LuckyWheelSpins.IsFreeSpinUsed = LuckyWheelSpins.IsSecondFreeSpinUsed = true;
        LuckyWheelSpins.SecondsUntilFreeSpin = 3600;
        GachaPopup.Show(GachaPopup.Page.Wheel);
        Run(0.5f);
        GachaPopup.Instance.GoldSpinButton.Click();
        Run(WheelSeconds);
    }

    static void TakeMatrixTurn()
    {
        MatrixBoard.FreeTurns = 0;
        GachaPopup.Show(GachaPopup.Page.Matrix);
        Run(0.5f);
        GachaPopup.Instance.Matrix.OneTurnButton.Click();
        Run(MatrixSeconds);
    }

    [Fact]
    public void Daily_offers_can_be_used_as_often_as_the_screen_says_and_again_on_the_next_day()
    {
        Begin();
        int[] limits = [.. Offers.Select(static offer => offer.CountLeft())];
        // A limit of 0 would let an offer pass without a single use.
        Assert.DoesNotContain(0, limits);
        List<string> wrong = [];
        for (int day = 1; day <= 2; day++)
        {
            foreach ((Offer offer, int limit) in Offers.Zip(limits))
            {
                int left = offer.CountLeft();
                int uses = 0;
                // Allows one try beyond the limit. With a limit of 3, a fourth success gives 4
                // uses, which is reported, and the loop ends even if the offer never runs out.
                while (uses <= limit && TryUse(offer))
                    uses++;
                if (left != limit || uses != limit)
                    wrong.Add($"{offer.Name}, day {day}: {uses} uses instead of {limit}, and the screen says {left}");
            }
            now = Record.Noon.AddDays(day);
            HomeScreen.BeginDayIfNew(isOnHomeScreen: false);
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }

    void Begin()
    {
        Record.BeginGame(level: 60);
        // The lambda reads the field at each call, so changing now later also moves the game's
        // clock.
        DeviceClock.SystemClock = () => now;
        SessionNotices.HomeVisitCount = 1;
        HomeScreen.BeginDayIfNew(isOnHomeScreen: false);
        UniverseXManager.Instance.StartNewSeasonIfDue();
        ScreenVisitor.MakeRich();
    }

    /// <summary>Returns whether the player has paid or got something.</summary>
    bool TryUse(Offer offer)
    {
        // Free offers have a cooldown of some minutes.
        now = now.AddMinutes(6);
        Scenes.Load("Home");
        Run(0.1f);
        // Counted after the home screen has loaded, so that only the offer itself can make a
        // difference.
        int[] owned = OwnedItems.Count();
        offer.Use();
        Run(0.5f);
        bool isUsed = !OwnedItems.Count().SequenceEqual(owned);
        // Rewards and popups are cleared so that the next try starts from a free screen.
        ScreenVisitor.CloseRewards(Run);
        PopupManager.Instance.HideAllPopups();
        Run(0.6f);
        return isUsed;
    }
}
