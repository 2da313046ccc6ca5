/*
 * Clicks each price that is not greyed out as a player with no gold, crystals or play money, and
 * reports those that lead to a message about missing money. The test first gathers places, each a
 * name, a scene and an action that opens it. For every place it goes through the tabs and, within
 * a tab, through the prices by index. Enter rebuilds the game before each click, so the index has
 * to find the same order of buttons again.
 */
namespace Vantorix.Tests;

public sealed class UnaffordablePriceTests : IDisposable
{
    const int Level = 60;

    public void Dispose() => World.Reset();

    /// <summary>
    /// Checks every screen, event and random popup with all its tabs. A tap on a price that is not greyed out must
    /// never open a message that the player has too little.
    /// </summary>
    [Fact]
    public void Prices_that_the_player_cannot_pay_are_greyed_out()
    {
        List<string> wrong = [];
        // The shop room is loaded once in advance to learn the names of its buttons. Only the
        // names are kept, because each later Begin loads the scene again and the action must find
        // the new button.
        Begin("ShopRoom");
        string[] windows =
        [
            .. GameObject.FindFirst<ShopRoom>()!.GetAllInChildren<Button>().Select(static button => button.Name),
        ];
        (string Name, string Scene, Action Open)[] places =
        [
            .. HomeEntries
                .All.Where(static way => way.IsUnlocked)
                .Select(static way => (way.Name, "EventsHome", (Action)way.Open)),
            .. EventListEntry.All.Select(static way => (way.TitleKey, "EventsHome", way.Open)),
            .. windows.Select(static window =>
                (
                    window,
                    "ShopRoom",
                    (Action)(
                        () =>
                            GameObject.FindFirst<ShopRoom>()!.Transform.Find(window)!.GameObject.Get<Button>()!.Click()
                    )
                )
            ),
            ("ships", "EventsHome", static () => StartingShipPopup.Instance.ShowOnTop()),
            ("boosters", "EventsHome", static () => BoosterPopup.Instance.Show()),
            (
                "boss rush",
                "EventsHome",
                static () =>
                {
                    // Gives the lobby a season that still runs for a day.
                    ServerAnnouncements.BossRushSeason = new()
                    {
                        League = 1,
                        UnlockedLevel = 1,
                        EndMilliseconds = DateTimeOffset.UtcNow.AddDays(1).ToUnixTimeMilliseconds(),
                    };
                    // Adding the negative of the current number leaves no free turns, for instance
                    // 3 - 3 = 0, so that a further turn has to be paid for.
                    BossRushState.AddFreeTurns(-BossRushState.GetFreeTurns());
                    BossRushLobbyPopup.Instance.Show();
                }
            ),
        ];
        foreach ((string name, string scene, Action open) in places)
        {
            Enter(0);
            int tabs = GameObject.FindAll<HangarTab>().Count;
            // With tabs the loop runs from 1 to their number, without any it runs once with 0.
            // That single pass uses the screen that was opened to count the tabs.
            for (int tab = Math.Min(1, tabs); tab <= tabs; tab++)
            {
                if (tab > 0)
                    Enter(tab);
                for (int price = 0; EnabledPriceButtons().ElementAtOrDefault(price) is { } button; price++)
                {
                    // Built before the click, which may remove the button or its parent.
                    string path = $"{name}: {button.Transform.Parent?.GameObject.Name}/{button.Name}";
                    button.Click();
                    TestShip.Run(0.2f);
                    // The first popup is a finding in any case. The second also serves normal
                    // purchases, so it counts only if its buy button cannot be pressed.
                    if (
                        PurchasePopup.HasInstance
                        || StorePurchasePopup.HasInstance && !StorePurchasePopup.Instance.BuyButton.Interactable
                    )
                        wrong.Add(path);
                    // The click may have bought something or covered the screen, so the next index
                    // is looked up in a new one.
                    Enter(tab);
                }
            }

            void Enter(int tab)
            {
                // The scene and the empty purse must be there before the place opens, so that its
                // prices are drawn for a player without money.
                Begin(scene);
                open();
                TestShip.Run(0.8f);
                if (tab > 0)
                    GameObject.FindAll<HangarTab>()[tab - 1].Button.Click();
                TestShip.Run(0.2f);
            }
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }

    static void Begin(string scene)
    {
        TestProfile.Begin();
        TypicalPlayers.SetUpPlayer(Level);
        Scenes.Load(scene);
        TestShip.Run(0.2f);
        // Written after the scene has loaded, so that neither the player's setup nor the start of
        // the scene can refill them. The wallet then reloads these values, and paying the whole
        // balance uses up the play money too.
        ProtectedData.Set(SaveKeys.Gold, 0);
        ProtectedData.Set(SaveKeys.Crystals, 0);
        Wallet.Reload();
        PlayMoney.TryPay(PlayMoney.Balance);
    }

    /// <summary>
    /// Returns the buttons with a price that is not greyed out, except for reward icons, which a tap only explains.
    /// </summary>
    static Button[] EnabledPriceButtons() =>
        [
            .. GameObject
                .FindAll<Button>()
                .Where(static button =>
                    button.CanBeClicked(0)
                    && button.GetInParent<TopBar>() == null
                    && button.Get<RewardCard>() == null
                    && button.Get<Image>() is { Effects.Grey: 0 }
                    && ButtonCurrencies
                        .Get(button)
                        .Split(' ')
                        .Any(static kind => kind is "icons/gold" or "icons/crystal" or PlayMoney.CurrencySign)
                ),
        ];
}
