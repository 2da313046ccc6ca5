using System.Globalization;

namespace Vantorix.Game;

/// <summary>Result screen of a survival race.</summary>
public sealed class SurvivalResultScreen : Component
{
    /// <summary>
    /// Delay in seconds, so that the player sees the ship crash or the last opponent go down before the result appears.
    /// </summary>
    const float ShowDelay = 1.4f;

    /// <summary>Height that the panel gains if there are found items.</summary>
    const float FoundRowHeight = 76;

    public GameObject Panel = null!;
    public GameObject Details = null!;
    public GameObject MasterLeagueMark = null!;
    public GameObject StoneRow = null!;
    public Text TitleText = null!;
    public Text PlaceText = null!;
    public Text OutcomeDescriptionText = null!;
    public Text RaceKindText = null!;
    public Text TimeText = null!;
    public Text WaveText = null!;
    public Text GoldText = null!;
    public Text CrystalText = null!;
    public Text MatchPointsText = null!;
    public Text MedalText = null!;
    public Image StoneImage = null!;
    public Image Emblem = null!;

    /// <summary>Shown if a purchased boost has doubled the points.</summary>
    public GameObject DoubledPointsMark = null!;

    /// <summary>Parent of rare prizes that have no field of their own.</summary>
    public Transform FoundItemRow = null!;

    bool isShown;

    /// <summary>Whether the result is visible but its buttons do not react yet.</summary>
    public bool IsAppearing => isShown && Panel.Get<ControlGroup>() is not { IsReadyForClicks: true };

    protected override void Start() => Panel.SetActive(false);

    protected override void Update()
    {
        if (isShown || SurvivalRace.Current is not { Result: { } result } race)
            return;
        isShown = true;
        // Double the gold at once, so that players also get it if they close the game before the result appears.
        BattleEarnings.Gold = result.Gold;
        DoubleGoldOffer?.DoubleBattleGold();
        CallLater(() => Show(race, result), result.Outcome == MatchOutcome.CalledOff ? 0 : ShowDelay);
    }

    void Show(SurvivalRace race, SurvivalResult result)
    {
        bool isCalledOff = result.Outcome == MatchOutcome.CalledOff;
        if (!isCalledOff)
            SoundManager.Instance.PlayMusic(result.IsWon ? Sounds.VictoryMusic : Sounds.DefeatMusic, isLoop: false);
        Emblem.Sprite = Sprite.Load(result.IsWon ? "ui/emblem-victory" : "ui/emblem-defeat");
        TitleText.Value = Localize(GetTitleKey(race, result));
        PlaceText.Value = isCalledOff ? "" : Localize("survival_place", result.Place, result.SquadCount);
        OutcomeDescriptionText.Value = DescribeOutcome(race, result);
        RaceKindText.Value = Localize(GetNameKey(race.Kind));
        MasterLeagueMark.SetActive(race.IsInMasterLeague);
        Details.SetActive(!isCalledOff);
        WaveText.Value = $"{result.Wave}";
        TimeText.Value = TimeSpan.FromSeconds(result.Seconds).ToString("m\\:ss", CultureInfo.InvariantCulture);
        ShowEarnings(result);
        // Hide the list of places, because the player's balance appears there.
        foreach (SurvivalHud hud in GameObject.FindAll<SurvivalHud>())
            hud.GameObject.SetActive(false);
        Panel.SetActive(true);
        Panel.Transform.TweenScale(1, 0.35f).From(0.85f).Ease(Ease.OutBack).RunWhilePaused();
        Panel.GetOrAdd<ControlGroup>().IgnoreClicksUntilPause();
        if (!isCalledOff)
            DoubleGoldOffer?.Show();
    }

    /// <summary>Shows what the race has paid, together with what was found in the battle.</summary>
    void ShowEarnings(SurvivalResult result)
    {
        Dictionary<RewardType, int> foundItems = BattleManager.HasInstance
            ? BattleEndRewards
                .GetFoundRewards(BattleManager.Instance)
                .ToDictionary(static item => item.Id, static item => item.Amount)
            : [];
        // These have a field of their own. Only the items that are left go to the row at the end.
        foundItems.Remove(RewardType.Gold, out int foundGold);
        foundItems.Remove(RewardType.Crystal, out int foundCrystals);
        foundItems.Remove(RewardType.BossMedal, out int foundMedals);

        int doubledGold = DoubleGoldOffer?.DoubledGold ?? 0;
        ShowAmount(GoldText, result.Gold + doubledGold + foundGold);
        ShowAmount(CrystalText, result.Crystals + foundCrystals);
        ShowAmount(MedalText, foundMedals);
        // After good places on the same day, a worse one may earn no points. Show this as 0.
        ShowAmount(MatchPointsText, result.Points, canShowZero: result.Outcome != MatchOutcome.CalledOff);
        DoubledPointsMark.SetActive(result.Points > 0 && MatchBoosts.HasDoubleWinPoints);
        StoneRow.SetActive(result.Stone > 0);
        if (result.Stone > 0)
            StoneImage.Sprite = Sprite.Load($"icons/stone-{result.Stone:00}");
        ShowOtherItems([.. foundItems.Select(static item => (item.Key, item.Value))]);
    }

    void ShowOtherItems((RewardType, int)[] items)
    {
        ResultBadges.FillRow(FoundItemRow, items);
        if (items.Length == 0)
            return;
        // The offer to double the gold is below, so the panel grows upwards.
        UIRect panelRect = Panel.Get<UIRect>()!;
        panelRect.SizeDelta += new Vector2(0, FoundRowHeight);
        panelRect.AnchoredPosition += new Vector2(0, FoundRowHeight / 2);
    }

    static void ShowAmount(Text text, int amount, bool canShowZero = false)
    {
        text.Value = amount > 0 ? "+" + FormatNumber(amount) : "0";
        text.Transform.Parent!.GameObject.SetActive(amount > 0 || canShowZero);
    }

    /// <summary>The offer to double the gold of the race.</summary>
    static ResultBonusPanel? DoubleGoldOffer => BattleScreen.Instance?.DoubleGoldOffer;

    static string GetTitleKey(SurvivalRace race, SurvivalResult result)
    {
        if (result.Outcome == MatchOutcome.CalledOff)
            return "match_called_off";
        if (result.IsWon)
            return race.IsDefeated ? "match_won" : "survival_won";
        return race.HasCrashed ? "survival_out" : "match_lost";
    }

    static string DescribeOutcome(SurvivalRace race, SurvivalResult result)
    {
        if (result.Outcome == MatchOutcome.CalledOff)
            return Localize("match_given_back");
        if (race.HasLoadedLate)
            return Localize("msg_load_game_timeout");
        if (race.HasTimedOut && !result.IsWon)
            return Localize("match_was_away");
        return result switch
        {
            { IsWon: true } => Localize(race.IsSquad ? "survival_squad_left" : "survival_last_flying"),
            { TrapSenderName: not "" } => Localize("survival_you_fell_to", Text.Escape(result.TrapSenderName)),
            { DefeatReason: DefeatReason.TooSlow } => Localize("survival_you_late"),
            _ => Localize("survival_you_fell"),
        };
    }

    public static string GetNameKey(SurvivalRaceKind kind) =>
        kind switch
        {
            SurvivalRaceKind.Survival100 => "survival_100",
            SurvivalRaceKind.SurvivalSquad => "survival_squads",
            _ => "survival_30",
        };

    /// <summary>Friends stay in their squad. For all others, the hub opens the popup by itself.</summary>
    public void ClickRematch()
    {
        if (SurvivalRace.Current is { SquadNumber: > 0 and var squad } race)
        {
            SoundManager.PlayClick();
            SquadEntryPopup.Instance.Show(SquadEntry.Again, race.IsInMasterLeague, squad);
            return;
        }
        NextScreen.ShouldOpenSurvival = true;
        ClickLeave();
    }

    public void ClickLeave()
    {
        DoubleGoldOffer?.CountIgnoredOffer();
        SurvivalRace.Current?.ReturnToHub();
    }
}
