using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The result panel of a battle, shown over the dimmed field. When it opens, it also counts the battle and grants its
/// rewards.
/// </summary>
public sealed partial class BattleResult : Component
{
    const float CountUpSeconds = 1.1f;
    const float RowsYWithoutStars = -196;
    const float ButtonsHeight = 204;
    const int MaxBeginnerLevelWon = 3;
    const int MaxBeginnerLevelLost = 2;
    const int LastLevelWithoutDoubledGold = 5;

    /// <summary>Pitches of the sounds of the stars, which form the chord that starts the victory music.</summary>
    static readonly float[] StarPitches = [1, 1.26f, 1.5f];

    public bool IsWon;
    public Text TitleText = null!;
    public Text LevelText = null!;
    public Text WaveText = null!;
    public Text TimeText = null!;
    public Text GoldText = null!;
    public Text RemarkText = null!;
    public UIRect Panel = null!;
    public ControlGroup Buttons = null!;
    public GameObject HomeButton = null!;
    public GameObject HangarButton = null!;

    /// <summary>Shows an offer on the edge of the panel. A click opens it.</summary>
    public Button OfferButton = null!;
    public Transform BadgeRow = null!;
    public PilotExperiencePanel Pilots = null!;

    /// <summary>Pictures shown in place of the stars, such as the ship and its drones.</summary>
    public Image[] Pictures = [];

    /// <summary>One star for each difficulty.</summary>
    public GameObject[] Stars = [];

    protected override void OnEnable()
    {
        BattleManager battle = BattleManager.Instance;
        ShowOutcome(battle);
        BattleCounts.CountBattle(battle, IsWon);
        CountGold();
        if (ShouldOfferDoubledGold)
            BattleScreen.Instance!.DoubleGoldOffer?.DoubleBattleGold();
        HideButtonsForBeginners();
        SetUpBackButton();
        ShowReplayPrice();
        GrantRewards(battle);
        FitHeight();
        SlideIn();
        StartRoutine(ShowOffersAndButtons());
    }

    /// <summary>Shows how the battle has ended and how far the player has come.</summary>
    void ShowOutcome(BattleManager battle)
    {
        LevelManager? waves = LevelManager.HasInstance ? LevelManager.Instance : null;
        LevelText.Value = DescribeLevel(battle.Mode);
        int passedWaves = 0;
        if (waves != null)
            passedWaves = IsWon ? waves.WaveCount : Math.Max(0, waves.WaveNumber - 1);
        WaveText.Value = $"{passedWaves}/{waves?.WaveCount}";
        ShowStars(0);
        battle.Mode.ShowResult(this, passedWaves);
        ShowRemark(passedWaves);
        TimeText.Value = FormatTime(battle.SecondsPlayed);
        SoundManager.Instance.PlayMusic(IsWon ? Sounds.VictoryMusic : Sounds.DefeatMusic, false);
    }

    /// <summary>Grants everything that the battle brings besides gold, and shows it.</summary>
    void GrantRewards(BattleManager battle)
    {
        BattleEndRewards rewards = BattleEndRewards.Grant(battle, IsWon);
        ResultBadges.FillRow(BadgeRow, rewards.Badges);
        // There is only room for this text or for the pilots, who are unlocked ten levels later.
        if (rewards.NewBooster is { } booster && !BattleEquipment.IsCaptainActive)
            ShowNewBooster(ItemInfo.Of(booster));
        // The pilots' experience depends on that of the ships, so calculate it first.
        battle.Experience.GrantExperience();
        Pilots.Show(BattleScreen.Instance!.PilotExperienceGained);
    }

    /// <summary>Returns what was played: the number of the level, or the title that the mode has instead.</summary>
    static string DescribeLevel(BattleMode mode)
    {
        if (mode.Title is not var (title, line))
            return Localize("title_level_with_value", CurrentBattle.Level);
        return line == "" ? title : $"{title} · {line}";
    }

    /// <summary>Formats a time as minutes and seconds. Minutes can exceed 59 in long endless runs.</summary>
    public static string FormatTime(float seconds) =>
        string.Create(CultureInfo.InvariantCulture, $"{(int)seconds / 60:00}:{(int)seconds % 60:00}");

    /// <summary>Replaces gold with another currency, for modes that pay in their own.</summary>
    public void ShowCurrency(string picture, string textKey)
    {
        Transform row = GoldText.Transform.Parent!;
        row.Find("Icon")!.GameObject.Get<Image>()!.Sprite = Sprite.Load(picture);
        row.Find("Name")!.GameObject.Get<Text>()!.Key = textKey;
    }

    public void HideWaves() => WaveText.Transform.Parent!.GameObject.SetActive(false);

    /// <summary>Hides the gold, for results that do not pay any.</summary>
    public void HideGold() => GoldText.Transform.Parent!.GameObject.SetActive(false);

    /// <summary>Hides the stars, and moves the rows up into their place.</summary>
    public void HideStars()
    {
        StarRow.SetActive(false);
        Rows.AnchoredPosition = new Vector2(0, RowsYWithoutStars);
    }

    GameObject StarRow => Stars[0].Transform.Parent!.Parent!.GameObject;

    /// <summary>Contains the waves, the time, the gold and the remark, each in a row of its own.</summary>
    UIRect Rows => RemarkText.Transform.Parent!.GameObject.Get<UIRect>()!;

    /// <summary>
    /// Adapts the panel's height to its rows. If it gets too high, the whole panel shrinks, to leave room for the
    /// wallet above and the gold offer below.
    /// </summary>
    void FitHeight()
    {
        const float Gap = 12;
        const float MaxOfferY = 500;
        const float MaxHeight = 905;
        IEnumerable<Transform> shownRows = Rows.Transform.Children.Where(static row => row.GameObject.IsActiveSelf);
        float rowsHeight = shownRows.Sum(static row => row.GameObject.Get<UIRect>()!.SizeDelta.Y + Gap) - Gap;
        float height = -Rows.AnchoredPosition.Y + rowsHeight + ButtonsHeight;
        float scale = Math.Min(1, MaxHeight / height);
        Panel.SizeDelta = Panel.SizeDelta with { Y = height };
        Panel.Transform.LocalScale = new Vector2(scale);
        // Keep the offer on the panel's edge from covering the wallet.
        UIRect offer = OfferButton.Get<UIRect>()!;
        float maxY = (MaxOfferY - Panel.AnchoredPosition.Y) / scale - height / 2;
        offer.AnchoredPosition = offer.AnchoredPosition with { Y = Math.Min(maxY, offer.AnchoredPosition.Y) };
    }

    /// <summary>
    /// Shows pictures in place of the stars: the ship and drones chosen for this battle, or the planet that it was
    /// about.
    /// </summary>
    public void ShowPictures(IReadOnlyList<Sprite> sprites)
    {
        StarRow.SetActive(false);
        Pictures[0].Transform.Parent!.GameObject.SetActive(true);
        for (int i = 0; i < Pictures.Length; i++)
        {
            Pictures[i].GameObject.SetActive(i < sprites.Count);
            Pictures[i].Sprite = sprites.ElementAtOrDefault(i);
        }
    }

    /// <summary>In the first levels, beginners can only go on.</summary>
    void HideButtonsForBeginners()
    {
        int maxBeginnerLevel = IsWon ? MaxBeginnerLevelWon : MaxBeginnerLevelLost;
        bool isBeginner =
            BattleManager.Instance.Mode.CampaignLevel > 0
            && ProtectedData.Get(SaveKeys.CampaignLevel) <= maxBeginnerLevel;
        HomeButton.SetActive(!isBeginner);
        HangarButton.SetActive(!isBeginner);
    }

    /// <summary>Turns the home button into a back button if the mode has a screen of its own to return to.</summary>
    void SetUpBackButton()
    {
        if (BattleManager.Instance.Mode.ExitScene == "Home")
            return;
        HomeButton.Transform.Find("Text")!.GameObject.Get<Text>()!.Key = "button_back";
        HomeButton.Transform.Find("Icon")!.GameObject.Get<Image>()!.Sprite = Sprite.Load("icons/back");
    }

    void ShowReplayPrice()
    {
        int energy = BattleManager.Instance.Mode.ReplayEnergy;
        Transform price = Buttons.Transform.Find("Replay/Energy")!;
        price.GameObject.SetActive(energy > 0);
        price.Find("Cost")!.GameObject.Get<Text>()!.Value = FormatNumber(energy);
    }

    void ShowRemark(int passedWaves)
    {
        string? text = FindRemark(passedWaves);
        RemarkText.GameObject.SetActive(text != null);
        if (text != null)
            SetRemark(text);
    }

    /// <summary>Shows a remark, with one more line if it would only fit in very small text.</summary>
    void SetRemark(string text)
    {
        const float MinReadableSize = 22;
        int lines = text.Split('\n').Length;
        RemarkText.Value = text;
        SetRemarkHeight(lines);
        if (RemarkText.ShownSize < MinReadableSize)
            SetRemarkHeight(Math.Max(2, lines) + 1);
    }

    string? FindRemark(int passedWaves)
    {
        BattleMode mode = BattleManager.Instance.Mode;
        if (IsWon)
            return mode.GetVictoryRemark();
        string? remark = mode.GetDefeatRemark(passedWaves);
        if (AvailableHelp is not { } help)
            return remark ?? GetAdviceText();
        return remark == null ? help.Text : $"{remark}\n{help.Text}";
    }

    void SetRemarkHeight(int lines)
    {
        const int MinHeight = 60;
        const int LineHeight = 32;
        UIRect rect = RemarkText.Get<UIRect>()!;
        rect.SizeDelta = rect.SizeDelta with { Y = Math.Max(MinHeight, LineHeight * lines) };
    }

    /// <summary>Shows the name and the description of a new booster.</summary>
    void ShowNewBooster(ItemInfo booster)
    {
        SoundManager.Instance.PlayInterfaceSound(Sounds.TaskReward);
        RemarkText.GameObject.SetActive(true);
        SetRemark($"{Localize("home_new")} {booster.Name}\n{booster.Description}");
    }

    /// <summary>Help for a player who keeps losing the newest level; null if it has just been tried.</summary>
    static RetryHelp? AvailableHelp
    {
        get
        {
            RetryHelp? help = LosingStreakHelp.IsLevelCounted ? RetryHelp.Find(CurrentBattle.Level) : null;
            return help is { HasJustFailed: false } ? help : null;
        }
    }

    /// <summary>Returns what a defeated player can do next, in one sentence; null if there is no advice.</summary>
    internal static string? GetAdviceText() => Advice?.Text;

    /// <summary>The advice to upgrade a ship, and which one; null if the player cannot afford an upgrade.</summary>
    static (string Text, int Ship)? Advice
    {
        get
        {
            if (ProtectedData.Get(SaveKeys.CampaignLevel) <= MaxBeginnerLevelLost)
                return null;
            int ship = Ships.GetOwnedOrFirst(PlayerShip.Instance.StartingShipNumber);
            if (ShipUpgrades.FindCheapestGoldUpgrade(ship) is not { } gold)
                return null;
            return (Localize("battle_upgrade_hint", HangarDetailsPanel.GetShipName(ship, 0), FormatNumber(gold)), ship);
        }
    }

    /// <summary>Shows a text in place of "Victory" or "Defeat".</summary>
    public void ShowTitle(string text)
    {
        TitleText.Key = "";
        TitleText.Value = text;
        TitleText.Color = Color.FromHex("#FFE08A");
        TitleText.Outline = Color.FromHex("#7A4200");
    }

    /// <summary>
    /// Lets the gold count up. If the player owns permanently doubled gold, the doubling is shown too.
    /// </summary>
    void CountGold()
    {
        bool shouldShowDoubling = BattleEarnings.IsDoubled && BattleEarnings.Gold > 0 && GoldDoublingView.HasInstance;
        if (shouldShowDoubling)
            CountUp(GoldText, BattleEarnings.Gold / 2, GoldDoublingView.Instance.ShowPermanentDoubling);
        else
            CountUp(GoldText, BattleEarnings.Gold);
    }

    /// <summary>Whether the gold of the battle can be granted twice. Beginners do not get this.</summary>
    static bool ShouldOfferDoubledGold =>
        BattleManager.Instance.Mode.HasGoldReward
        && (
            BattleManager.Instance.Mode.CampaignLevel == 0
            || ProtectedData.Get(SaveKeys.CampaignLevel) > LastLevelWithoutDoubledGold
            || CurrentBattle.CampaignDifficulty != Difficulties.Normal
        );

    /// <summary>Lets a number count up from 0.</summary>
    public static void CountUp(Text text, int total, Action? onComplete = null)
    {
        text.Value = "0";
        Tween
            .Value(0, total, CountUpSeconds, value => text.Value = FormatNumber((int)value), text)
            .Delay(0.5f)
            .Ease(Ease.OutCubic)
            .RunWhilePaused()
            .OnComplete(() => onComplete?.Invoke());
    }

    /// <summary>
    /// Shows the earned stars: one after another after a win, and all at once after a defeat, because none was lost.
    /// </summary>
    public void ShowStars(int earned)
    {
        for (int i = 0; i < Stars.Length; i++)
        {
            Transform star = Stars[i].Transform.GetChild(0);
            float pitch = StarPitches[i];
            bool isEarned = i < earned;
            star.LocalScale = isEarned && !IsWon ? Vector2.One : Vector2.Zero;
            if (isEarned && IsWon)
                star.TweenScale(1, 0.45f)
                    .Delay(0.55f + 0.22f * i)
                    .Ease(Ease.OutBack)
                    .RunWhilePaused()
                    .OnStart(() =>
                        SoundManager.Instance.PlayInterfaceSound("result-star", isOneShot: true, pitch: pitch)
                    );
        }
    }

    void SlideIn()
    {
        ControlGroup group = GameObject.GetOrAdd<ControlGroup>();
        group.Alpha = 0;
        group.TweenAlpha(1, 0.3f).RunWhilePaused();
        Vector2 target = Panel.AnchoredPosition;
        Panel.AnchoredPosition = target - new Vector2(0, 260);
        Panel.TweenAnchoredPosition(target, 0.5f).Ease(Ease.OutBack).RunWhilePaused();
    }
}
