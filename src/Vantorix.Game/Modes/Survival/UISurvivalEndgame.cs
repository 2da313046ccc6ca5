using System.Globalization;

namespace Vantorix.Game;

/// <summary>Result screen of a survival race.</summary>
public sealed class UISurvivalEndgame : Component
{
    /// <summary>
    /// Delay in seconds, so that the player sees the ship crash or the last opponent go down before the result appears.
    /// </summary>
    const float ShowDelay = 1.4f;
    const float FoundRowHeight = 76;

    public GameObject panel = null!;
    public GameObject facts = null!;
    public GameObject masterLeague = null!;
    public GameObject objStone = null!;
    public Text txtTitle = null!;
    public Text txtPlace = null!;
    public Text txtAbout = null!;
    public Text txtMode = null!;
    public Text time = null!;
    public Text wave = null!;
    public Text gold = null!;
    public Text crystal = null!;
    public Text pvpPoint = null!;
    public Text txtMedal = null!;
    public Image imgStone = null!;
    public Image emblem = null!;

    /// <summary>Shown if a purchased boost has doubled the points.</summary>
    public GameObject boost = null!;

    /// <summary>Parent of rare prizes that have no field of their own.</summary>
    public Transform found = null!;

    bool isShown;

    /// <summary>Whether the result is visible but its buttons do not react yet.</summary>
    public bool IsAppearing => isShown && panel.Get<CanvasGroup>() is not { ReactsToTaps: true };

    protected override void Start() => panel.SetActive(false);

    protected override void Update()
    {
        if (isShown || SurvivalManager.Current is not { Result: { } result } race)
            return;
        isShown = true;
        GameManager.goldMake = result.Gold;
        DoubleGoldOffer?.Double();
        Invoke(() => Show(race, result), result.Outcome == MatchOutcome.CalledOff ? 0 : ShowDelay);
    }

    void Show(SurvivalManager race, SurvivalResult result)
    {
        bool isCalledOff = result.Outcome == MatchOutcome.CalledOff;
        if (!isCalledOff)
            SoundManager.Instance.PlayMusic(result.IsWon ? Sounds.MUSIC_VICTORY2 : Sounds.MUSIC_DEFEAT, false);
        emblem.Sprite = Sprite.Load(result.IsWon ? "ui/emblem-victory" : "ui/emblem-defeat");
        txtTitle.Value = Localize(TitleKeyOf(race, result));
        txtPlace.Value = isCalledOff ? "" : Localize("survival_place", result.Place, result.Of);
        txtAbout.Value = OutcomeText(race, result);
        txtMode.Value = Localize(NameOf(race.Kind));
        masterLeague.SetActive(race.IsMaster);
        facts.SetActive(!isCalledOff);
        wave.Value = $"{result.Wave}";
        time.Value = TimeSpan.FromSeconds(result.Seconds).ToString("m\\:ss", CultureInfo.InvariantCulture);
        Dictionary<TypeRewardAll, int> foundItems = GameManager.hasInstance
            ? EndRewards.FoundIn(GameManager.Instance).ToDictionary(static item => item.Id, static item => item.Amount)
            : [];
        // Adds what was found in the battle to what the race has paid.
        int TotalOf(TypeRewardAll id, int paid = 0) => foundItems.Remove(id, out int amount) ? paid + amount : paid;
        foreach (
            (Text text, int amount) in new[]
            {
                (gold, TotalOf(TypeRewardAll.GOLD, result.Gold + (DoubleGoldOffer?.DoubledGold ?? 0))),
                (crystal, TotalOf(TypeRewardAll.CRYSTAL, result.Crystals)),
                (pvpPoint, result.Points),
                (txtMedal, TotalOf(TypeRewardAll.BOSS_MEDAL)),
            }
        )
        {
            text.Value = amount > 0 ? "+" + Number(amount) : "0";
            // A worse place may earn no points after good ones on the same day. Show the 0 then.
            text.Transform.Parent!.GameObject.SetActive(amount > 0 || (text == pvpPoint && !isCalledOff));
        }
        ResultBadge.Fill(found, [.. foundItems.Select(static item => (item.Key, item.Value))]);
        if (foundItems.Count > 0)
        {
            // The offer to double the gold is below, so the panel grows upwards.
            UIRect panelRect = panel.Get<UIRect>()!;
            panelRect.SizeDelta += new Vector2(0, FoundRowHeight);
            panelRect.AnchoredPosition += new Vector2(0, FoundRowHeight / 2);
        }
        boost.SetActive(result.Points > 0 && ItemManager.boosterX2);
        objStone.SetActive(result.Stone > 0);
        if (result.Stone > 0)
            imgStone.Sprite = Sprite.Load($"icons/stone-{result.Stone:00}");
        // Hide the list of places, because the player's balance appears there.
        foreach (UISurvivalGame list in GameObject.FindAll<UISurvivalGame>())
            list.GameObject.SetActive(false);
        panel.SetActive(true);
        panel.Transform.TweenScale(1, 0.35f).From(0.85f).Ease(Ease.OutBack).Unscaled();
        panel.GetOrAdd<CanvasGroup>().IgnoreTapsUntilPause();
        if (!isCalledOff)
            DoubleGoldOffer?.Show();
    }

    /// <summary>The offer to double the gold of the race.</summary>
    static UIDoubleGold? DoubleGoldOffer => UIGameplay.instance?.uiDoubleGold;

    static string TitleKeyOf(SurvivalManager race, SurvivalResult result)
    {
        if (result.Outcome == MatchOutcome.CalledOff)
            return "match_called_off";
        if (result.IsWon)
            return race.HasFallen ? "match_won" : "survival_won";
        return race.HasCrashed ? "survival_out" : "match_lost";
    }

    static string OutcomeText(SurvivalManager race, SurvivalResult result)
    {
        if (result.Outcome == MatchOutcome.CalledOff)
            return Localize("match_given_back");
        if (race.HasLoadedLate)
            return Localize("msg_load_game_timeout");
        if (race.WasTimedOut && !result.IsWon)
            return Localize("match_was_away");
        return result switch
        {
            { IsWon: true } => Localize(race.IsSquad ? "survival_squad_left" : "survival_last_flying"),
            { KilledBy: not "" } => Localize("survival_you_fell_to", Text.Escape(result.KilledBy)),
            { Why: DeadReason.TOO_SLOW } => Localize("survival_you_late"),
            _ => Localize("survival_you_fell"),
        };
    }

    public static string NameOf(PvPSurvivalType kind) =>
        kind switch
        {
            PvPSurvivalType.Survival100 => "survival_100",
            PvPSurvivalType.SurvivalSquad => "survival_squads",
            _ => "survival_30",
        };

    /// <summary>Friends stay in their squad. For all others, the hub opens the popup by itself.</summary>
    public void ClickAgain()
    {
        if (SurvivalManager.Current is { SquadNumber: > 0 and var squad } race)
        {
            SoundManager.PlayClick();
            UiPlaySurvivalGame.Instance.Show(SquadEntry.Again, race.IsMaster, squad);
            return;
        }
        ItemManager.isShowSurvival = true;
        ClickLeave();
    }

    public void ClickLeave()
    {
        DoubleGoldOffer?.CheckTurnDontWatchVideo();
        SurvivalManager.Current?.Leave();
    }
}
