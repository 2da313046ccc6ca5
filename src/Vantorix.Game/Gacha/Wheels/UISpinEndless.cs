using System.Collections;

namespace Vantorix.Game;

/// <summary>A wheel before a boss of an endless run. A free turn gives gold, energy or help for the fight.</summary>
public sealed class UISpinEndless : SingletonPopup<UISpinEndless>
{
    const string Waiting = "a wheel in a run";
    const int CooldownIncrement = 30;
    const int MaxCooldown = 900;

    /// <param name="Keep">
    /// Replaces <paramref name="Give"/> if the player leaves the run: keeps the help for its continuation. Null if
    /// <paramref name="Give"/> does that, too.
    /// </param>
    readonly record struct Help(TypeRewardAll Good, Func<bool> IsWanted, Action Give, Action? Keep = null);

    static readonly Help[] Helps =
    [
        new(
            TypeRewardAll.ITEM_MISSILE,
            static () => !ItemManager.activeBoom,
            static () => ItemManager.activeBoom = true
        ),
        new(
            TypeRewardAll.ITEM_SHIELD,
            static () => !ItemManager.activeInvi,
            static () => ItemManager.activeInvi = true
        ),
        new(
            TypeRewardAll.ITEM_LIFE,
            static () => !ItemManager.life,
            static () =>
            {
                ItemManager.life = true;
                Player.Instance.safeZone?.SetActive(true);
            }
        ),
        new(
            TypeRewardAll.ITEM_POWER,
            static () => !PlayerController.Instance.isMaxLevelBull,
            static () => UIGameplay.instance!.DropPower(),
            static () => ItemManager.powerUp = true
        ),
        new(
            TypeRewardAll.ITEM_SUPER,
            static () => true,
            static () => UIGameplay.instance!.DropSuper(),
            static () => ItemManager.superPower = true
        ),
    ];

    public WheelFace wheel = null!;
    public WheelOdds odds = null!;
    public WheelBar bar = null!;
    public Button btnSpin = null!;
    public Button btnSkip = null!;
    public Button btnAbout = null!;

    WheelTable table = WheelTable.Lucky;
    Action? onClosed;
    Help help;
    bool isTurning;

    static bool IsInBattle => UIGameplay.instance.IsAlive() && Player.Instance.IsAlive();

    /// <summary>Pauses the run: nothing can hit the ship, and its timed effects do not run out.</summary>
    public static void Show(Action? callback)
    {
        UISpinEndless popup = Instance;
        popup.onClosed = callback;
        AnalyticsManager.Instance.VideoPopupShow(PlacementName.SpinEndless);
        popup.ShowOnTop();
        PauseRun(true);
    }

    static void PauseRun(bool isPaused)
    {
        if (!IsInBattle)
            return;
        Player.Instance.SetHtc(!isPaused);
        if (isPaused)
        {
            GameManager.Instance.DisableSlowMotion();
            TimeScale.Request(Waiting, 0);
        }
        else
        {
            GameManager.Instance.EnableSlowMotion();
            TimeScale.Release(Waiting);
        }
    }

    protected override void OnDestroy()
    {
        TimeScale.Release(Waiting);
        base.OnDestroy();
    }

    protected override void Start()
    {
        table = CreateTable();
        wheel.Show(table, "wheel-battle");
        btnSpin.OnClick.Set(Watch);
        btnSkip.OnClick.Set(Skip);
        btnAbout.OnClick.Set(() => odds.Show(table));
        bar.Show(SaveKeys.SPIN_ENDLESS_SUCCESS);
    }

    /// <summary>Three of the six slots hold help for the fight that the ship does not have yet.</summary>
    static WheelTable CreateTable()
    {
        BattleWheel.UpdateCrystalLimit();
        PackItem gold = new("GOLD", BattleWheel.BaseGold);
        List<PackItem> extras =
        [
            .. Helps
                .Where(static help => IsInBattle && help.IsWanted())
                .Select(static help => new PackItem(help.Good.ToString(), 1)),
        ];
        // A ship at full power gets crystals instead.
        if (BattleWheel.HasCrystals && !extras.Exists(static good => good.Name == nameof(TypeRewardAll.ITEM_POWER)))
            extras.Add(new PackItem("CRYSTAL", 1));
        while (extras.Count < 3)
            extras.Add(gold);
        PackItem[] drawn = [.. extras.OrderBy(static _ => Rng.Value).Take(3)];
        return new WheelTable([
            new(20, new("ENERGY", 10)),
            new(20, drawn[0]),
            new(20, gold),
            new(15, drawn[1]),
            new(10, new("GOLD", 2 * gold.Amount)),
            new(15, drawn[2]),
        ]);
    }

    void Watch()
    {
        SoundManager.PlayClick();
        FreeGifts.Give(TurnAfterVideo(), PlacementName.SpinEndless);
    }

    IEnumerator TurnAfterVideo()
    {
        if (this.IsAlive() && !isTurning)
            TakeTurn();
        yield break;
    }

    void TakeTurn()
    {
        int place = table.Draw();
        PackItem good = table.Slots[place].Good;
        RewardList gift = new();
        help = Array.Find(Helps, help => help.Good.ToString() == good.Name);
        if (help.Give != null)
            gift.Show(help.Good, good.Amount);
        else
            BattleWheel.GrantPrize(good, gift, TransactionSource.SpinEndless);
        BattleWheel.Count(gift, SaveKeys.SPIN_ENDLESS_SUCCESS, TransactionSource.SpinEndless);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnSpinEndless(place + 1, gift.BindingToken);
        ItemManager.WriteTimestamp(
            SaveKeys.COUNT_DOWN_SPINENDLESS,
            TrustedTime.Instance.Now.AddSeconds(ItemManager.timeCappingEndless)
        );
        ItemManager.timeCappingEndless = Math.Min(MaxCooldown, ItemManager.timeCappingEndless + CooldownIncrement);
        isTurning = true;
        btnSpin.GameObject.SetActive(false);
        btnSkip.GameObject.SetActive(false);
        bar.Show(SaveKeys.SPIN_ENDLESS_SUCCESS);
        wheel.TurnTo(place, () => UIRewardAll.instance.Show(gift));
    }

    /// <summary>Called when the prize has been claimed. Gives the help for the fight and continues the run.</summary>
    public static void ContinueAfterPrize()
    {
        if (!hasInstance || !Instance.isTurning)
            return;
        GiveHelp(continuesRun: true);
        Instance.Leave();
    }

    /// <summary>
    /// Gives the help that was won, once. This also runs if the player leaves the run while the wheel is open.
    /// </summary>
    internal static void GiveHelp(bool continuesRun)
    {
        if (!hasInstance || !IsInBattle)
            return;
        Help won = Instance.help;
        Instance.help = default;
        Action? give = continuesRun ? won.Give : won.Keep ?? won.Give;
        give?.Invoke();
        PlayerController.RefreshPowerDisplay();
    }

    void Skip()
    {
        SoundManager.PlayClick();
        ItemManager.turnSkipEndless++;
        Leave();
    }

    void Leave()
    {
        Action? callback = onClosed;
        onClosed = null;
        PauseRun(false);
        Hide(callback);
    }

    /// <summary>Closes the odds first, then skips the turn. Does nothing while the wheel turns.</summary>
    public override void Hide()
    {
        if (odds.GameObject.ActiveSelf)
            odds.Close();
        else if (!isTurning && IsShowed)
            Skip();
    }
}
