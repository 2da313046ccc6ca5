/*
 * Shows the levels, rewards and remaining turns of the boss rush, and starts a fight once a turn
 * has been taken. The season data must already be there when Show runs, so BossRushScreens joins
 * the season first and opens this popup only if that succeeds. Show picks a level, binds the
 * buttons and calls Refresh, while browsing redraws only what depends on the level. The play
 * button and the free reward take their turns in different ways, but both end in StartFight, which
 * saves and hides the popup before the fight begins. Update keeps the countdowns current and
 * closes the lobby when the season ends.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>The lobby of the boss rush: its levels, the selected ship and drones, and today's turns.</summary>
public sealed class BossRushLobbyPopup : SingletonPopup<BossRushLobbyPopup>
{
    const string ComeBackTomorrowKey = "time_come_back_tomorrow";
    static readonly Color LockedBossColor = Color.FromHex("#101830");

    public Text SeasonText = null!;
    public Text LeaguePointsText = null!;
    public Text CoinsText = null!;
    public Text OrbsText = null!;
    public Text SeasonEndText = null!;
    public Text NewTurnsText = null!;
    public Text LevelText = null!;
    public Text BossNameText = null!;
    public Text CoinRewardText = null!;
    public Text PointRewardText = null!;
    public Text TurnsText = null!;
    public Text PlayText = null!;
    public Text ExtraFreeTurnsText = null!;
    public Image LeagueImage = null!;
    public Image BossImage = null!;
    public Image[] StarImages = [];
    public Button NextLevelButton = null!;
    public Button PreviousLevelButton = null!;
    public Button PlayButton = null!;

    /// <summary>Plays one of the extra free turns, which are free rewards: gifts for pressing a button.</summary>
    public Button FreeRewardButton = null!;
    public Button ShopButton = null!;
    public Button LeagueButton = null!;
    public Button CoinsButton = null!;
    public Button OrbsButton = null!;
    public Button HelpButton = null!;
    public GameObject CrystalIcon = null!;
    public GameObject LockedMark = null!;

    /// <summary>The slots for the ship and then the drones, which are both called craft.</summary>
    public BossRushCraftSlot[] CraftSlots = [];

    /// <summary>
    /// Show caps this at the unlocked level, but BrowseLevels may move it past that, up to
    /// BossRushRules.LevelCount. A locked level can therefore be looked at, and whatever spends a
    /// turn has to check IsLevelLocked first.
    /// </summary>
    int shownLevel;

    /// <summary>Whether a fight is about to start, so that no button can start another one.</summary>
    bool isLeaving;

    /// <summary>
    /// Read from the season on each use instead of being copied, so a new answer to a join request
    /// takes effect at once. BossRushRequests clamps the value to between 1 and LevelCount when it
    /// stores it.
    /// </summary>
    static int UnlockedLevel => ServerAnnouncements.BossRushSeason.UnlockedLevel;
    bool IsLevelLocked => shownLevel > UnlockedLevel;

    /// <param name="shownLevel">The level to show. By default, the highest one that is unlocked.</param>
    public void Show(int shownLevel = int.MaxValue)
    {
        // Ship number 0 means that none is selected. The choice has to be made before Refresh,
        // which draws the ship and the drones.
        if (BossRushState.ShipNumber == 0)
            SelectDefaultCraft();
        // With level 7 unlocked, the default of int.MaxValue gives 7, a request for 4 gives 4, and
        // one for 9 gives 7.
        this.shownLevel = Math.Min(shownLevel, UnlockedLevel);
        BindButtons();
        GameObject.GetOrAdd<RefreshWhenUncovered>().Refresh = Refresh;
        Refresh();
        if (BossRushState.GetExtraFreeTurns() > 0)
            AnalyticsManager.Instance.FreeRewards.ReportOffer(FreeRewardPlace.BossRush);
        // A lambda does not fit the int parameter of the method above, so this calls the inherited
        // Show and not this one again.
        Show(() =>
        {
            if (ServerAnnouncements.BossRushSeason.HasAwardToClaim)
                BossRushAwardsPopup.Instance.ShowLastSeason();
        });
    }

    /// <summary>Selects the best ship and the latest drones on the first visit.</summary>
    static void SelectDefaultCraft()
    {
        BossRushState.ShipNumber = ShipRecommender.GetBestOwnedShip();
        // The numbers run upwards, so TakeLast keeps the highest ones owned. With drones 1, 3, 5
        // and 8 and two slots, slot 1 gets drone 5 and slot 2 gets drone 8. If fewer are owned
        // than there are slots, the remaining slots are left as they were.
        int[] drones =
        [
            .. Enumerable.Range(1, GameNumbers.DroneCount).Where(Drones.IsOwned).TakeLast(BossRushState.DroneSlots),
        ];
        for (int i = 0; i < drones.Length; i++)
            BossRushState.SetDrone(slot: i + 1, drones[i]);
    }

    void BindButtons()
    {
        NextLevelButton.Clicked.SetOnlyListener(() => BrowseLevels(1));
        PreviousLevelButton.Clicked.SetOnlyListener(() => BrowseLevels(-1));
        PlayButton.Clicked.SetOnlyListener(ClickPlay);
        FreeRewardButton.Clicked.SetOnlyListener(ClickFreeReward);
        ShopButton.Clicked.SetOnlyListener(() => PlayClickAndRun(BossRushShopPopup.Instance.Show));
        LeagueButton.Clicked.SetOnlyListener(() => PlayClickAndRun(BossRushScreens.ShowLeague));
        CoinsButton.Clicked.SetOnlyListener(() => PlayClickAndRun(BossRushCoinsPopup.Instance.Show));
        OrbsButton.Clicked.SetOnlyListener(static () => ItemInfoPopup.Show(RewardType.OverloadOrb));
        HelpButton.Clicked.SetOnlyListener(() =>
            PlayClickAndRun(static () =>
                ConfirmPopup.Instance.Show(Localize("boss_rush_help"), title: Localize("boss_rush_title"))
            )
        );
        for (int i = 0; i < CraftSlots.Length; i++)
        {
            // Each handler needs its own copy. The loop has a single variable i, so handlers that
            // captured it would all pass CraftSlots.Length after the loop.
            int slot = i;
            CraftSlots[i]
                .Button.Clicked.SetOnlyListener(() => PlayClickAndRun(() => BossRushCraftPopup.Instance.Show(slot)));
        }
    }

    static void PlayClickAndRun(Action action)
    {
        SoundManager.PlayClick();
        action();
    }

    void BrowseLevels(int step) =>
        PlayClickAndRun(() =>
        {
            // The upper limit is the last level of the mode and not the unlocked one, so that
            // players can see the bosses still ahead.
            shownLevel = Math.Clamp(shownLevel + step, 1, BossRushRules.LevelCount);
            ShowTurns();
            ShowBoss();
        });

    /// <summary>Updates the lobby after a change of coins, orbs, turns, ship or drones.</summary>
    public void Refresh()
    {
        BossRushSeason season = ServerAnnouncements.BossRushSeason;
        LeagueImage.Sprite = GetLeagueIcon(season.League);
        SeasonText.Value = Localize("boss_rush_season", season.Number);
        LeaguePointsText.Value = Localize(
            "boss_rush_league_points",
            Localize(GetLeagueNameKey(season.League)),
            season.Points
        );
        CoinsText.Value = FormatNumber(BossRushState.GetCoins());
        OrbsText.Value = FormatNumber(BossRushState.GetOrbs());
        // Index 0 is the ship, and drone slots count from 1, so slot numbers serve directly as
        // indexes. CraftSlots needs at least DroneSlots + 1 entries, otherwise the loop below runs
        // past its end.
        CraftSlots[0].Show(ShipPicture);
        for (int slot = 1; slot <= BossRushState.DroneSlots; slot++)
            CraftSlots[slot].Show(GetDronePicture(BossRushState.GetDrone(slot)));
        ShowTurns();
        ShowBoss();
    }

    internal static string GetLeagueNameKey(int league) => "boss_rush_league_" + league;

    internal static Sprite GetLeagueIcon(int league)
    {
        // Numbers outside 1 to 5 still get an icon, the lowest or the highest. GetLeagueNameKey
        // has no such limit, which is why the league popup clamps its number before using both.
        string metal = league switch
        {
            <= 1 => "bronze",
            2 => "silver",
            3 => "gold",
            4 => "platinum",
            _ => "diamond",
        };
        return Sprite.Load("icons/league-" + metal);
    }

    internal static Sprite ShipPicture =>
        Sprite.Load(
            ShipLooks.GetSpriteName(BossRushState.ShipNumber),
            ShipLooks.GetPalette(BattleSkins.GetSkin(BossRushState.ShipNumber))
        );

    /// <summary>
    /// Drone 0 stands for an empty slot and gives null, which BossRushCraftSlot shows as its empty
    /// mark and the result screen of BossRushMode leaves out. Numbers are padded to two digits, so
    /// drone 7 loads "drones/drone-07".
    /// </summary>
    internal static Sprite? GetDronePicture(int drone) =>
        drone == 0
            ? null
            : Sprite.Load($"drones/drone-{drone:00}", ShipLooks.GetPalette(DroneController.GetSkin(drone)));

    void ShowTurns()
    {
        int freeTurns = BossRushState.GetFreeTurns();
        int crystalTurns = BossRushState.GetCrystalTurns();
        int extraFreeTurns = BossRushState.GetExtraFreeTurns();
        bool hasFreeTurn = freeTurns > 0;
        // Extra free turns do not count here, because they belong to the other button.
        bool canFight = !IsLevelLocked && (hasFreeTurn || crystalTurns > 0);
        // The price is 0 in two cases: the next turn is free, or no turn is left to buy. In the
        // second case canFight is false.
        ShowPlayButton(canFight, price: hasFreeTurn || crystalTurns == 0 ? 0 : NextTurnPrice);
        // Off whenever the next turn would cost crystals. The play button must carry this
        // component, otherwise the line throws.
        PlayButton.Get<ContinueKeyTarget>()!.Enabled = hasFreeTurn;
        TurnsText.Value = hasFreeTurn
            ? Localize("boss_rush_free_turns", freeTurns)
            : Localize("boss_rush_turns_left", crystalTurns, BossRushCatalog.TurnPrices.Length);
        ExtraFreeTurnsText.Value = Localize("boss_rush_turns_left", extraFreeTurns, BossRushState.ExtraFreeTurnsPerDay);
        FreeRewardButton.Dim(IsLevelLocked || extraFreeTurns == 0);
    }

    /// <param name="price">The price in crystals; 0 for none.</param>
    void ShowPlayButton(bool canFight, int price)
    {
        CrystalIcon.SetActive(price > 0);
        // This also dims the button if the player cannot fight or pay.
        PlainPrice.Show(PlayText, RewardType.Crystal, price, canFight);
        // Without a price, the button says what it does.
        if (price == 0)
            PlayText.Value = Localize("boss_rush_fight");
    }

    static int NextTurnPrice
    {
        get
        {
            // Turns get their prices in the order of this array. With five prices and three
            // crystal turns left, two were bought, so costs[2], the third price, is next. With
            // none left the index would be 5, and the clamp keeps it at 4. The array must not be
            // empty, as Math.Clamp throws when its maximum is below its minimum.
            int[] costs = BossRushCatalog.TurnPrices;
            int boughtToday = costs.Length - BossRushState.GetCrystalTurns();
            return costs[Math.Clamp(boughtToday, 0, costs.Length - 1)];
        }
    }

    void ShowBoss()
    {
        BossInfo boss = BossRushCatalog.GetBoss(shownLevel);
        PreviousLevelButton.GameObject.SetActive(shownLevel > 1);
        NextLevelButton.GameObject.SetActive(shownLevel < BossRushRules.LevelCount);
        BossImage.Sprite = boss.Portrait;
        BossImage.Color = IsLevelLocked ? LockedBossColor : Color.White;
        LockedMark.SetActive(IsLevelLocked);
        LevelText.Value = Localize("title_level_with_value", shownLevel);
        BossNameText.Value = boss.Name;
        for (int i = 0; i < StarImages.Length; i++)
            StarImages[i].Sprite = Sprite.Load(
                i < BossRushCatalog.GetStarCount(shownLevel) ? "ui/star-on" : "ui/star-off"
            );
        // Coins depend on the league as well as the level, whereas points depend on the level
        // alone.
        CoinRewardText.Value = FormatNumber(
            BossRushCatalog.GetCoinReward(ServerAnnouncements.BossRushSeason.League, shownLevel)
        );
        PointRewardText.Value = FormatNumber(BossRushRules.GetFightPoints(shownLevel));
    }

    protected override void Update()
    {
        TimeSpan seasonTimeLeft = ServerAnnouncements.BossRushSeason.TimeLeft;
        // Time until the next calendar day begins: at 21:30 this is two and a half hours.
        TimeSpan untilMidnight = TrustedTime.Instance.Now.Date.AddDays(1) - TrustedTime.Instance.Now;
        SetText(SeasonEndText, Localize("boss_rush_ends", EventTime.FormatTimeLeft(seasonTimeLeft)));
        SetText(NewTurnsText, Localize("match_today_new_day", EventTime.FormatTimeLeft(untilMidnight)));
        if (seasonTimeLeft <= TimeSpan.Zero)
            Hide();
    }

    static void SetText(Text text, string value)
    {
        // Update calls this all the time, but the formatted text often stays the same, so it is
        // assigned only when it differs.
        if (text.Value != value)
            text.Value = value;
    }

    void ClickPlay()
    {
        SoundManager.PlayClick();
        // The order matters: TryPayTurn spends something, so it may run only after every other
        // check has passed.
        if (CheckCanPlay() && TryPayTurn())
            StartFight(isFreeReward: false);
    }

    void ClickFreeReward()
    {
        if (!CheckCanPlay())
            return;
        if (BossRushState.GetExtraFreeTurns() == 0)
        {
            ShowNoTurnsLeft(otherTurns: BossRushState.GetFreeTurns() + BossRushState.GetCrystalTurns());
            return;
        }
        // StartFreeFight is an iterator, so this call runs none of its body. The turn is used up
        // only when FreeRewards runs the routine.
        FreeRewards.GrantIfEnabled(StartFreeFight(), FreeRewardPlace.BossRush);
    }

    /// <summary>Returns whether the player can fight. If not, shows what is missing.</summary>
    bool CheckCanPlay()
    {
        // Refuses without a message, unlike the cases below, as the player is already on the way
        // out of the lobby.
        if (isLeaving || !IsShown)
            return false;
        if (IsLevelLocked)
        {
            ToastManager.Instance.Show(Localize("boss_rush_level_locked"));
            return false;
        }
        if (BossRushState.ShipNumber == 0)
        {
            ToastManager.Instance.Show(Localize("boss_rush_no_ship"));
            return false;
        }
        return true;
    }

    /// <summary>Uses up a free turn, or one for crystals if no free turn is left.</summary>
    bool TryPayTurn()
    {
        if (BossRushState.GetFreeTurns() > 0)
        {
            BossRushState.AddFreeTurns(-1);
            PaidEntry.AddPayment(PaidEntry.RushFreeTurn, 1);
            return true;
        }
        if (BossRushState.GetCrystalTurns() == 0)
        {
            ShowNoTurnsLeft(otherTurns: BossRushState.GetExtraFreeTurns());
            return false;
        }
        // Read before the turn is deducted, because NextTurnPrice depends on the number of crystal
        // turns left and would otherwise move on to the following price.
        int price = NextTurnPrice;
        // Null means that nothing was paid, so the turn is kept and no payment is recorded.
        if (Purchase.TryPay(new Price(Crystals: price), PaymentPurpose.BossRush) == null)
            return false;
        PaidEntry.AddPayment(PaidEntry.RushCrystals, price);
        BossRushState.AddCrystalTurns(-1);
        return true;
    }

    /// <param name="otherTurns">Turns that are left for the other button.</param>
    static void ShowNoTurnsLeft(int otherTurns) =>
        ToastManager.Instance.Show(Localize(otherTurns > 0 ? ComeBackTomorrowKey : "boss_rush_no_turns"));

    /// <summary>The routine of the free reward, which uses up an extra free turn.</summary>
    IEnumerator StartFreeFight()
    {
        // Checked again because the routine runs later than the click: by then the popup may be
        // gone, a fight may be starting or the last extra turn may be used up.
        if (!this.Exists() || isLeaving || BossRushState.GetExtraFreeTurns() == 0)
            yield break;
        BossRushState.AddExtraFreeTurns(-1);
        PaidEntry.AddPayment(PaidEntry.RushFreeReward, 1);
        StartFight(isFreeReward: true);
    }

    void StartFight(bool isFreeReward)
    {
        // Set before anything else, so that clicks while the popup is hiding are refused. The
        // caller has already taken the turn, and saving now stores that before the fight starts.
        isLeaving = true;
        SaveData.Save();
        Hide(() => BossRushFight.StartFight(shownLevel, isFreeReward));
    }
}

/// <summary>A slot for a ship or a drone in the lobby.</summary>
public sealed class BossRushCraftSlot : Component
{
    public Image CraftImage = null!;
    public GameObject EmptyMark = null!;
    public Button Button = null!;

    public void Show(Sprite? craft)
    {
        CraftImage.GameObject.SetActive(craft != null);
        EmptyMark.SetActive(craft == null);
        // Assigned even when null, so that an emptied slot does not hold on to the picture of its
        // previous craft.
        CraftImage.Sprite = craft;
    }
}
