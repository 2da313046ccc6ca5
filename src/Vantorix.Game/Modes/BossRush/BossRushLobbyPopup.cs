using System.Collections;

namespace Vantorix.Game;

/// <summary>The lobby of the boss rush: its levels, the selected ship and drones, and today's turns.</summary>
public sealed class BossRushLobbyPopup : SingletonPopup<BossRushLobbyPopup>
{
    const string ComeBackTomorrowKey = "clan_txt88";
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
    public Button FreePlayButton = null!;
    public Button ShopButton = null!;
    public Button LeagueButton = null!;
    public Button CoinsButton = null!;
    public Button OrbsButton = null!;
    public Button HelpButton = null!;
    public GameObject CrystalIcon = null!;
    public GameObject LockedMark = null!;

    /// <summary>The slots for the ship and then the drones.</summary>
    public BossRushSlot[] CraftSlots = [];

    int shownLevel;

    /// <summary>Whether a fight is about to start, so that no button can start another one.</summary>
    bool isLeaving;

    static int UnlockedLevel => GameState.CurrentBossRushSeason.UnlockedLevel;
    bool IsLevelLocked => shownLevel > UnlockedLevel;

    /// <param name="shownLevel">The level to show. By default, the highest one that is unlocked.</param>
    public void Show(int shownLevel = int.MaxValue)
    {
        if (RushState.ShipNumber == 0)
            SelectDefaultCraft();
        this.shownLevel = Math.Min(shownLevel, UnlockedLevel);
        BindButtons();
        GameObject.GetOrAdd<RefreshWhenUncovered>().Refresh = Refresh;
        Refresh();
        if (RushState.GetExtraFreeTurns() > 0)
            AnalyticsManager.Instance.ReportFreeRewardOffer(FreeRewardPlace.BossRush);
        Show(() =>
        {
            if (GameState.CurrentBossRushSeason.HasAwardToClaim)
                BossRushAwardsPopup.Instance.Show(isClaim: true);
        });
    }

    /// <summary>Selects the best ship and the latest drones on the first visit.</summary>
    static void SelectDefaultCraft()
    {
        RushState.ShipNumber = ShipRecommender.BestOwnedShip();
        int[] drones =
        [
            .. Enumerable.Range(1, GameNumbers.DroneCount).Where(Drones.IsOwned).TakeLast(RushState.DroneSlots),
        ];
        for (int slot = 0; slot < drones.Length; slot++)
            RushState.SetDrone(slot, drones[slot]);
    }

    void BindButtons()
    {
        NextLevelButton.OnClick.SetOnlyListener(() => BrowseLevels(1));
        PreviousLevelButton.OnClick.SetOnlyListener(() => BrowseLevels(-1));
        PlayButton.OnClick.SetOnlyListener(ClickPlay);
        FreePlayButton.OnClick.SetOnlyListener(ClickPlayForFree);
        ShopButton.OnClick.SetOnlyListener(() => PlayClickAndRun(BossRushShopPopup.Instance.Show));
        LeagueButton.OnClick.SetOnlyListener(() => PlayClickAndRun(BossRushScreens.ShowLeague));
        CoinsButton.OnClick.SetOnlyListener(() => PlayClickAndRun(BossRushCoinsPopup.Instance.Show));
        OrbsButton.OnClick.SetOnlyListener(static () => ItemInfoPopup.Show(RewardType.OVERLOAD_BALL));
        HelpButton.OnClick.SetOnlyListener(() =>
            PlayClickAndRun(static () =>
                ConfirmPopup.Instance.Show(Localize("rush_help"), title: Localize("rush_title"))
            )
        );
        for (int i = 0; i < CraftSlots.Length; i++)
        {
            int slot = i;
            CraftSlots[i]
                .Button.OnClick.SetOnlyListener(() => PlayClickAndRun(() => BossRushCraftPopup.Instance.Show(slot)));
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
            shownLevel = Math.Clamp(shownLevel + step, 1, BossRushRules.LevelCount);
            ShowTurns();
            ShowBoss();
        });

    /// <summary>Updates the lobby after a change of coins, orbs, turns, ship or drones.</summary>
    public void Refresh()
    {
        BossRushSeason season = GameState.CurrentBossRushSeason;
        LeagueImage.Sprite = LeagueIcon(season.League);
        SeasonText.Value = Localize("rush_season", season.Number);
        LeaguePointsText.Value = Localize("rush_league_points", Localize(LeagueNameKey(season.League)), season.Points);
        CoinsText.Value = Number(RushState.GetCoins());
        OrbsText.Value = Number(RushState.GetOrbs());
        CraftSlots[0].Show(ShipPicture);
        for (int slot = 0; slot < RushState.DroneSlots; slot++)
            CraftSlots[slot + 1].Show(DronePicture(RushState.GetDrone(slot)));
        ShowTurns();
        ShowBoss();
    }

    internal static string LeagueNameKey(int league) => "rush_league_" + league;

    internal static Sprite LeagueIcon(int league)
    {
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
            ShipLooks.SpriteOf(RushState.ShipNumber),
            ShipLooks.PaletteOf(BattleSkins.OfShip(RushState.ShipNumber))
        );

    internal static Sprite? DronePicture(int drone) =>
        drone == 0
            ? null
            : Sprite.Load($"drones/drone-{drone:00}", ShipLooks.PaletteOf(GameSession.DroneSkinsInBattle[drone - 1]));

    void ShowTurns()
    {
        int freeTurns = RushState.GetFreeTurns();
        int crystalTurns = RushState.GetCrystalTurns();
        int extraFreeTurns = RushState.GetExtraFreeTurns();
        bool hasFreeTurn = freeTurns > 0;
        bool costsCrystals = !hasFreeTurn && crystalTurns > 0;
        CrystalIcon.SetActive(costsCrystals);
        PlainPrice.Show(
            PlayText,
            RewardType.CRYSTAL,
            costsCrystals ? NextTurnPrice : 0,
            isOpen: !IsLevelLocked && (hasFreeTurn || crystalTurns > 0)
        );
        if (!costsCrystals)
            PlayText.Value = Localize("rush_fight");
        TurnsText.Value = hasFreeTurn
            ? Localize("rush_free_turns", freeTurns)
            : Localize("rush_turns_left", crystalTurns, RushBook.TurnPrices.Length);
        ExtraFreeTurnsText.Value = Localize("rush_turns_left", extraFreeTurns, RushState.ExtraFreeTurnsPerDay);
        PlayButton.Get<ContinueKeyTarget>()!.Enabled = hasFreeTurn;
        FreePlayButton.Dim(IsLevelLocked || extraFreeTurns == 0);
    }

    static int NextTurnPrice
    {
        get
        {
            int[] costs = RushBook.TurnPrices;
            int boughtToday = costs.Length - RushState.GetCrystalTurns();
            return costs[Math.Clamp(boughtToday, 0, costs.Length - 1)];
        }
    }

    void ShowBoss()
    {
        BossInfo boss = RushBook.Bosses[RushBook.BossNumberAt(shownLevel) - 1];
        PreviousLevelButton.GameObject.SetActive(shownLevel > 1);
        NextLevelButton.GameObject.SetActive(shownLevel < BossRushRules.LevelCount);
        BossImage.Sprite = boss.Portrait;
        BossImage.Color = IsLevelLocked ? LockedBossColor : Color.White;
        LockedMark.SetActive(IsLevelLocked);
        LevelText.Value = Localize("title_level_with_value", shownLevel);
        BossNameText.Value = boss.Name;
        for (int i = 0; i < StarImages.Length; i++)
            StarImages[i].Sprite = Sprite.Load(i < RushBook.StarsOf(shownLevel) ? "ui/star-on" : "ui/star-off");
        CoinRewardText.Value = Number(RushBook.CoinsOf(GameState.CurrentBossRushSeason.League, shownLevel));
        PointRewardText.Value = Number(BossRushRules.PointsForFight(shownLevel));
    }

    protected override void Update()
    {
        TimeSpan left = GameState.CurrentBossRushSeason.TimeLeft;
        TimeSpan untilMidnight = TrustedTime.Instance.Now.Date.AddDays(1) - TrustedTime.Instance.Now;
        SetText(SeasonEndText, Localize("rush_ends", EventTime.FormatTimeLeft(left)));
        SetText(NewTurnsText, Localize("today_new_in", EventTime.FormatTimeLeft(untilMidnight)));
        if (left <= TimeSpan.Zero)
            Hide();
    }

    static void SetText(Text text, string value)
    {
        if (text.Value != value)
            text.Value = value;
    }

    void ClickPlay()
    {
        SoundManager.PlayClick();
        if (CheckCanPlay() && TryPayTurn())
            StartFight(isFreeReward: false);
    }

    void ClickPlayForFree()
    {
        if (!CheckCanPlay())
            return;
        if (RushState.GetExtraFreeTurns() == 0)
        {
            ShowNoTurnsLeft(otherTurns: RushState.GetFreeTurns() + RushState.GetCrystalTurns());
            return;
        }
        FreeRewards.GrantIfEnabled(StartFreeFight(), FreeRewardPlace.BossRush);
    }

    /// <summary>Returns whether the player can fight. If not, shows what is missing.</summary>
    bool CheckCanPlay()
    {
        if (isLeaving || !IsShown)
            return false;
        if (IsLevelLocked)
        {
            ToastManager.Instance.Show(Localize("rush_pass_previous"));
            return false;
        }
        if (RushState.ShipNumber == 0)
        {
            ToastManager.Instance.Show(Localize("rush_no_ship"));
            return false;
        }
        return true;
    }

    /// <summary>Uses up a free turn, or one for crystals if no free turn is left.</summary>
    bool TryPayTurn()
    {
        if (RushState.GetFreeTurns() > 0)
        {
            RushState.AddFreeTurns(-1);
            PaidEntry.AddPayment(PaidEntry.RushFreeTurn, 1);
            return true;
        }
        if (RushState.GetCrystalTurns() == 0)
        {
            ShowNoTurnsLeft(otherTurns: RushState.GetExtraFreeTurns());
            return false;
        }
        int price = NextTurnPrice;
        if (Purchase.TryPay(new Price(Crystals: price), PaymentPurpose.BossRush) == null)
            return false;
        PaidEntry.AddPayment(PaidEntry.RushCrystals, price);
        RushState.AddCrystalTurns(-1);
        return true;
    }

    /// <param name="otherTurns">Turns that are left for the other button.</param>
    static void ShowNoTurnsLeft(int otherTurns) =>
        ToastManager.Instance.Show(Localize(otherTurns > 0 ? ComeBackTomorrowKey : "rush_out_of_turns"));

    IEnumerator StartFreeFight()
    {
        if (!this.Exists() || isLeaving || RushState.GetExtraFreeTurns() == 0)
            yield break;
        RushState.AddExtraFreeTurns(-1);
        PaidEntry.AddPayment(PaidEntry.RushFreeReward, 1);
        StartFight(isFreeReward: true);
    }

    void StartFight(bool isFreeReward)
    {
        isLeaving = true;
        SaveData.Save();
        Hide(() => RushFight.StartFight(shownLevel, isFreeReward));
    }
}

/// <summary>A slot for a ship or a drone in the lobby.</summary>
public sealed class BossRushSlot : Component
{
    public Image CraftImage = null!;
    public GameObject EmptyMark = null!;
    public Button Button = null!;

    public void Show(Sprite? craft)
    {
        CraftImage.GameObject.SetActive(craft != null);
        EmptyMark.SetActive(craft == null);
        CraftImage.Sprite = craft;
    }
}
