namespace Vantorix.Game;

/// <summary>
/// The wheel before a boss of an endless run. A free spin gives gold, energy or help for the fight. After each spin it
/// takes longer until the next wheel.
/// </summary>
public sealed class EndlessWheelPopup : SingletonPopup<EndlessWheelPopup>
{
    const string PauseReason = "a wheel in a run";

    /// <summary>Number of slots that hold help for the fight.</summary>
    const int HelpSlotCount = 3;

    /// <summary>Something that helps the ship in the fight.</summary>
    /// <param name="IsWanted">Returns whether the ship does not have it yet.</param>
    /// <param name="Give">Gives it to the ship.</param>
    /// <param name="KeepForLater">
    /// Called instead if the player leaves the run: keeps the help until the run is continued. Null if
    /// <paramref name="Give"/> does that, too.
    /// </param>
    sealed record Help(RewardType Id, Func<bool> IsWanted, Action Give, Action? KeepForLater = null);

    static readonly Help[] Helps =
    [
        new(RewardType.BombBooster, static () => !ActiveBoosters.HasBomb, static () => ActiveBoosters.HasBomb = true),
        new(RewardType.Shield, static () => !ActiveBoosters.HasShield, static () => ActiveBoosters.HasShield = true),
        new(
            RewardType.ExtraLife,
            static () => !ActiveBoosters.HasExtraLife,
            static () => PlayerShip.Instance.SafeZone.GrantExtraLife()
        ),
        new(
            RewardType.PowerBooster,
            static () => !PlayerController.Instance.Power.IsAtCap,
            static () =>
                DropLater(static () =>
                {
                    DropPickup(Pickup.PowerUp, -2);
                    DropPickup(Pickup.PowerUp, 2);
                }),
            static () => ActiveBoosters.HasPowerBooster = true
        ),
        new(
            RewardType.SuperBooster,
            static () => true,
            static () => DropLater(static () => DropPickup(Pickup.SuperMode, GameRandom.Range(-2.5f, 2.5f))),
            static () => ActiveBoosters.HasSuperBooster = true
        ),
    ];

    public WheelFace Wheel = null!;
    public WheelOddsView Odds = null!;
    public WheelGiftBar GiftBar = null!;
    public Button SpinButton = null!;
    public Button SkipButton = null!;
    public Button OddsButton = null!;

    WheelTable wheelTable = WheelTable.Lucky;
    Action? onClosed;

    /// <summary>Help that the player has won and not received yet.</summary>
    Help? wonHelp;
    bool isSpinning;

    static bool IsInBattle => BattleScreen.Instance.Exists() && PlayerShip.Instance.Exists();

    /// <summary>Pauses the run: nothing can hit the ship, and its timed effects do not run out.</summary>
    public static void Show(Action? callback)
    {
        EndlessWheelPopup popup = Instance;
        popup.onClosed = callback;
        AnalyticsManager.Instance.FreeRewards.ReportOffer(FreeRewardPlace.SpinEndless);
        popup.ShowOnTop();
        SetRunPaused(true);
    }

    static void SetRunPaused(bool isPaused)
    {
        if (!IsInBattle)
            return;
        PlayerShip.Instance.SetHittable(!isPaused);
        if (isPaused)
        {
            BattleManager.Instance.SlowMotion.CanStart = false;
            GameSpeed.Request(PauseReason, 0);
        }
        else
        {
            BattleManager.Instance.SlowMotion.CanStart = true;
            GameSpeed.Release(PauseReason);
        }
    }

    /// <summary>Waits until the player has seen the wheel disappear.</summary>
    static void DropLater(Action drop) => BattleScreen.Instance!.CallLater(drop, seconds: 3);

    static void DropPickup(int type, float x)
    {
        const float SpawnY = 8;
        Pools.Spawn<Pickup>("Pickup", new Vector2(x, SpawnY)).SetType(type);
    }

    protected override void OnDestroy()
    {
        GameSpeed.Release(PauseReason);
        base.OnDestroy();
    }

    protected override void Start()
    {
        wheelTable = CreateTable();
        Wheel.Show(wheelTable, "wheel-battle");
        SpinButton.Clicked.SetOnlyListener(ClickSpin);
        SkipButton.Clicked.SetOnlyListener(Skip);
        OddsButton.Clicked.SetOnlyListener(() => Odds.Show(wheelTable));
        GiftBar.Show(BattleWheelKind.Endless);
    }

    /// <summary>Half of the slots hold help that the ship does not have yet. Gold fills the gaps.</summary>
    static WheelTable CreateTable()
    {
        BattleWheel.UpdateCrystalLimit();
        PackItem gold = new(RewardType.Gold, BattleWheel.BaseGold);
        List<PackItem> extras =
        [
            .. Helps
                .Where(static help => IsInBattle && help.IsWanted())
                .Select(static help => new PackItem(help.Id, 1)),
        ];
        // A ship at full power gets crystals instead.
        if (BattleWheel.CanGiveCrystals && !extras.Exists(static item => item.Is(RewardType.PowerBooster)))
            extras.Add(new PackItem(RewardType.Crystal, 1));
        while (extras.Count < HelpSlotCount)
            extras.Add(gold);
        PackItem[] pickedExtras = [.. extras.OrderBy(static _ => GameRandom.Fraction).Take(HelpSlotCount)];
        return new WheelTable([
            new(20, new(RewardType.Energy, 10)),
            new(20, pickedExtras[0]),
            new(20, gold),
            new(15, pickedExtras[1]),
            new(10, new(RewardType.Gold, 2 * gold.Amount)),
            new(15, pickedExtras[2]),
        ]);
    }

    void ClickSpin()
    {
        SoundManager.PlayClick();
        FreeRewards.GrantIfEnabled(SpinWheel, FreeRewardPlace.SpinEndless);
    }

    void SpinWheel()
    {
        if (isSpinning)
            return;
        int slotIndex = wheelTable.PickSlot();
        PackItem item = wheelTable.Slots[slotIndex].Item;
        RewardList rewards = new();
        wonHelp = Array.Find(Helps, help => item.Is(help.Id));
        if (wonHelp != null)
            rewards.AddGranted(wonHelp.Id, item.Amount);
        else
            BattleWheel.GrantPrize(item, rewards, BattleWheelKind.Endless);
        BattleWheel.CountSpinAndGrantGifts(rewards, BattleWheelKind.Endless);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogEndlessSpin(slotIndex + 1, rewards.BindingToken);
        StartCooldown();
        isSpinning = true;
        SpinButton.GameObject.SetActive(false);
        SkipButton.GameObject.SetActive(false);
        GiftBar.Show(BattleWheelKind.Endless);
        Wheel.SpinTo(slotIndex, () => RewardPopup.Instance.Show(rewards));
    }

    /// <summary>Starts the wait for the next wheel, and makes the wait after that longer.</summary>
    static void StartCooldown()
    {
        const int IncrementSeconds = 30;
        const int MaxSeconds = 900;
        PlayerValues.WriteTimestamp(
            SaveKeys.EndlessWheelCooldownEnd,
            TrustedTime.Instance.Now.AddSeconds(OperatorSettings.SecondsBetweenEndlessWheels)
        );
        OperatorSettings.SecondsBetweenEndlessWheels = Math.Min(
            MaxSeconds,
            OperatorSettings.SecondsBetweenEndlessWheels + IncrementSeconds
        );
    }

    /// <summary>Called when the prize has been claimed. Gives the help for the fight and continues the run.</summary>
    public static void ContinueAfterPrize()
    {
        if (!HasInstance || !Instance.isSpinning)
            return;
        GiveWonHelp(isLeavingRun: false);
        Instance.Leave();
    }

    /// <summary>
    /// Gives the help that was won, once. If the player leaves the run while the wheel is open, the help is kept until
    /// the run is continued.
    /// </summary>
    internal static void GiveWonHelp(bool isLeavingRun)
    {
        if (!HasInstance || !IsInBattle)
            return;
        Help? won = Instance.wonHelp;
        Instance.wonHelp = null;
        if (isLeavingRun && won?.KeepForLater is { } keepForLater)
            keepForLater();
        else
            won?.Give();
        PowerDisplay.Refresh();
    }

    void Skip()
    {
        SoundManager.PlayClick();
        SessionNotices.SkippedEndlessWheels++;
        Leave();
    }

    void Leave()
    {
        Action? callback = onClosed;
        onClosed = null;
        SetRunPaused(false);
        Hide(callback);
    }

    /// <summary>Closes the odds first, then skips the spin. Does nothing while the wheel spins.</summary>
    public override void Hide()
    {
        if (Odds.GameObject.IsActiveSelf)
            Odds.Close();
        else if (!isSpinning && IsShown)
            Skip();
    }
}
