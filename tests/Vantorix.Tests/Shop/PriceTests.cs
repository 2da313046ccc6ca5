namespace Vantorix.Tests;

/// <summary>Opens every screen, event and random popup with all its tabs, and clicks on all prices there.</summary>
public sealed class PriceTests : GameTest
{
    const int Level = 60;

    /// <summary>More than anything costs.</summary>
    const int Plenty = 1_000_000;

    /// <param name="Set">Changes how much the player owns.</param>
    sealed record Currency(string Name, Func<int> Get, Action<int> Set);

    static readonly Currency[] Currencies =
    [
        new(
            "play money",
            static () => PlayMoney.Balance,
            static amount => ProtectedData.Set(PlayMoney.BalanceKey, amount)
        ),
        .. Enum.GetValues<RewardType>()
            .Where(static id => ItemKinds.Find(id) is "currency" or "ticket" or "material" or "event")
            .Except([RewardType.TechCore, RewardType.GiftBox])
            .Concat(Enumerable.Range(1, StoneStock.KindCount).Select(StoneStock.GetReward))
            .Select(static id => new Currency(
                $"{id}",
                () => Rewards.GetOwnedAmount(id),
                amount => Rewards.AddOrRemove(id, amount - Rewards.GetOwnedAmount(id), TransactionSource.Cheat, null)
            )),
    ];

    /// <param name="Scene">The scene from which the page opens.</param>
    sealed record Page(string Name, string Scene, Action Open);

    readonly HashSet<string> checkedPrices = [];
    readonly List<string> wrong = [];

    static Page[] FindPages()
    {
        Begin("ShopRoom");
        return
        [
            .. ScreenVisitor.FindPages().Select(static page => new Page(page.Name, page.Scene, page.Open)),
            new("ships", "EventsHome", static () => StartingShipPopup.Instance.ShowOnTop()),
            new("boosters", "EventsHome", static () => BoosterPopup.Instance.Show()),
            new("boss rush", "EventsHome", OpenBossRush),
        ];
    }

    static void OpenBossRush()
    {
        ServerAnnouncements.BossRushSeason = new()
        {
            League = 1,
            UnlockedLevel = 1,
            EndMilliseconds = DateTimeOffset.UtcNow.AddDays(1).ToUnixTimeMilliseconds(),
        };
        BossRushState.AddFreeTurns(-BossRushState.GetFreeTurns());
        BossRushLobbyPopup.Instance.Show();
    }

    static void Begin(string scene)
    {
        TestProfile.Begin();
        TypicalPlayers.SetUpPlayer(Level);
        // The first season of the roguelite mode would take away its coins.
        UniverseXManager.Instance.StartNewSeasonIfDue();
        // A new player gets some play money as soon as the game looks at it.
        PlayMoney.TryPay(PlayMoney.Balance);
        Scenes.Load(scene);
        Run(0.2f);
    }

    /// <summary>Opens the page for a new player who owns this much of each currency, and nothing of the others.</summary>
    /// <param name="tab">From 1; 0 leaves the first one open.</param>
    static void Enter(Page page, int tab, Func<Currency, int> getAmount)
    {
        Begin(page.Scene);
        foreach (Currency currency in Currencies)
            currency.Set(getAmount(currency));
        Wallet.Reload();
        GameRandom.Seed(1);
        page.Open();
        Run(0.8f);
        if (tab > 0)
            GameObject.FindAll<HangarTab>()[tab - 1].Button.Click();
        Run(0.2f);
    }

    /// <summary>A click on a price that is not greyed out must never open a message that the player has too little.</summary>
    [Fact]
    public void Prices_that_the_player_cannot_pay_are_greyed_out()
    {
        foreach (Page page in FindPages())
        {
            EnterWithoutMoney(0);
            int tabs = GameObject.FindAll<HangarTab>().Count;
            for (int tab = Math.Min(1, tabs); tab <= tabs; tab++)
            {
                if (tab > 0)
                    EnterWithoutMoney(tab);
                for (
                    int price = 0;
                    EnabledPriceButtons().Where(IsForMoney).ElementAtOrDefault(price) is { } button;
                    price++
                )
                {
                    string path = $"{page.Name}: {button.Transform.Parent?.GameObject.Name}/{button.Name}";
                    button.Click();
                    Run(0.2f);
                    if (
                        PurchasePopup.HasInstance
                        || StorePurchasePopup.HasInstance && !StorePurchasePopup.Instance.BuyButton.Interactable
                    )
                        wrong.Add(path);
                    EnterWithoutMoney(tab);
                }
            }

            void EnterWithoutMoney(int tab) => Enter(page, tab, static _ => 0);
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }

    [Fact]
    public void Exactly_the_price_is_enough_and_one_less_is_refused()
    {
        foreach (Page page in FindPages())
        {
            Enter(page, 0, static _ => Plenty);
            int tabs = GameObject.FindAll<HangarTab>().Count;
            for (int tab = Math.Min(1, tabs); tab <= tabs; tab++)
            {
                if (tab > 0)
                    Enter(page, tab, static _ => Plenty);
                foreach (
                    string path in EnabledPriceButtons()
                        .Select(static button => button.Transform.GetPath())
                        .Where(checkedPrices.Add)
                        .ToArray()
                )
                    CheckPrice(page, tab, path);
            }
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }

    /// <summary>Finds out what the button costs, and clicks on it again with exactly that and with one less.</summary>
    void CheckPrice(Page page, int tab, string path)
    {
        Enter(page, tab, static _ => Plenty);
        string label = ReadLabel(path);
        Dictionary<Currency, int> price = Buy(path);
        // The others explain something, or lead to another page, which may then sell something.
        string digits = string.Concat(label.Where(char.IsAsciiDigit));
        bool isPriceShown = price.Values.Any(amount => digits.Contains($"{amount}", StringComparison.Ordinal));
        if (!isPriceShown)
            return;
        EnterWith(missing: null);
        if (ReadLabel(path) == label)
        {
            if (!IsEnabled())
                wrong.Add($"{page.Name}: {path} is grey for a player who has exactly {Describe(price)}");
            Buy(path);
            if (price.Keys.Any(static currency => currency.Get() != 0))
                wrong.Add($"{page.Name}: {path} costs {Describe(price)}, but that is not enough");
        }
        foreach (Currency missing in price.Keys)
        {
            EnterWith(missing);
            if (ReadLabel(path) != label)
                continue;
            if (IsEnabled())
                wrong.Add($"{page.Name}: {path} is not grey if 1 {missing.Name} is missing");
            if (Buy(path).ContainsKey(missing))
                wrong.Add($"{page.Name}: {path} can be bought if 1 {missing.Name} is missing");
        }

        bool IsEnabled() => EnabledPriceButtons().Contains(FindButton(path));

        // Some pages then show something else, which the player can pay.
        void EnterWith(Currency? missing) =>
            Enter(page, tab, currency => price.GetValueOrDefault(currency, Plenty) - (currency == missing ? 1 : 0));
    }

    static Button? FindButton(string path) =>
        GameObject
            .FindAll<Button>()
            .FirstOrDefault(button => button.CanBeClicked(0) && button.Transform.GetPath() == path);

    static string ReadLabel(string path) =>
        string.Join(' ', FindButton(path)?.GetAllInChildren<Text>().Select(static text => text.Value) ?? []);

    static string Describe(Dictionary<Currency, int> price) =>
        price.Count == 0 ? "nothing" : string.Join(", ", price.Select(static part => $"{part.Value} {part.Key.Name}"));

    /// <summary>Clicks on the button, and confirms the question that may follow. Returns what the player has paid.</summary>
    static Dictionary<Currency, int> Buy(string path)
    {
        List<BasePopup> popups = PopupManager.Instance.OpenPopups;
        int popupCount = popups.Count;
        Dictionary<Currency, int> before = Currencies.ToDictionary(static row => row, static row => row.Get());
        FindButton(path)?.Click();
        Run(0.4f);
        Button? confirm =
            popups.Count <= popupCount
                ? null
                : popups[^1] switch
                {
                    ConfirmPopup popup => popup.YesButton,
                    StorePurchasePopup popup => popup.BuyButton,
                    PurchasePopup popup => popup.BuyButton,
                    _ => null,
                };
        confirm?.Click();
        Run(confirm == null ? 0 : 0.4f);
        return before
            .Where(static row => row.Key.Get() < row.Value)
            .ToDictionary(static row => row.Key, static row => row.Value - row.Key.Get());
    }

    static bool IsForMoney(Button button) =>
        ButtonCurrencies
            .Get(button)
            .Split(' ')
            .Any(static kind => kind is "icons/gold" or "icons/crystal" or PlayMoney.CurrencySign);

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
                    && ButtonCurrencies.Get(button) != ""
                ),
        ];
}
