using System.Globalization;

namespace Vantorix.Game;

/// <summary>The result panel of a battle, shown over the dimmed field.</summary>
public sealed partial class BattleResult : Component
{
    const float CountSeconds = 1.1f;
    const float RowsYWithoutStars = -196;
    const float RoomForButtons = 204;
    const int MaxBeginnerLevelWon = 3;
    const int MaxBeginnerLevelLost = 2;

    /// <summary>Pitches of the sounds of the stars, which form the chord that starts the victory music.</summary>
    static readonly float[] StarPitches = [1, 1.26f, 1.5f];

    public bool isWon;
    public Text title = null!;
    public Text level = null!;
    public Text wave = null!;
    public Text time = null!;
    public Text gold = null!;
    public Text remark = null!;
    public UIRect panel = null!;
    public CanvasGroup buttons = null!;
    public GameObject btnHome = null!;
    public GameObject btnHangar = null!;
    public Transform badges = null!;
    public UIPilotAddEXP pilots = null!;

    /// <summary>Pictures shown in place of the stars, such as the ship and its drones.</summary>
    public Image[] pictures = [];

    /// <summary>One star for each difficulty.</summary>
    public GameObject[] stars = [];

    protected override void OnEnable()
    {
        GameManager battle = GameManager.Instance;
        LevelManager? waves = LevelManager.instanceExists ? LevelManager.Instance : null;
        level.Value = TitleOf(battle.Mode);
        int passed = 0;
        if (waves != null)
            passed = isWon ? waves.waveLength : Math.Max(0, waves.countWave - 1);
        wave.Value = $"{passed}/{waves?.waveLength}";
        ShowStars(0);
        battle.Mode.Show(this, passed);
        ShowRemark(passed);
        time.Value = TimeOf(battle.timebonus);
        SoundManager.Instance.PlayMusic(isWon ? Sounds.MUSIC_VICTORY2 : Sounds.MUSIC_DEFEAT, false);
        BattleCounts.Add(battle, isWon);
        CountGold();
        if (OffersGold)
            UIGameplay.instance!.uiDoubleGold?.Double();
        HideButtonsForBeginners();
        SetUpBackButton();
        ShowReplayPrice();
        EndRewards rewards = EndRewards.Grant(battle, isWon);
        ResultBadge.Fill(badges, rewards.Badges);
        // There is only room for this text or for the pilots, who are unlocked ten levels later.
        if (rewards.NewBooster is { } booster && !ItemManager.isActivePilot)
            ShowNewBooster(ItemInfo.Of(booster));
        // The pilots' experience depends on that of the ships, so calculate it first.
        battle.SetExpByTimePlay();
        pilots.Show(UIGameplay.instance!.pilotExpAdd);
        FitHeight();
        SlideIn();
        StartRoutine(ShowOffersAndButtons());
    }

    static string TitleOf(BattleMode mode)
    {
        if (mode.Title is not var (title, line))
            return Localize("title_level_with_value", GameManager.levelScene);
        return line == "" ? title : $"{title} · {line}";
    }

    /// <summary>Formats a time as minutes and seconds. Minutes can exceed 59 in long endless runs.</summary>
    public static string TimeOf(float seconds) =>
        string.Create(CultureInfo.InvariantCulture, $"{(int)seconds / 60:00}:{(int)seconds % 60:00}");

    /// <summary>Replaces gold with another currency, for modes that pay in their own.</summary>
    public void ShowCurrency(string picture, string textKey)
    {
        // Must come first: --check-data takes the text before a call of Sprite.Load for the name of a sprite.
        Sprite? icon = Sprite.Load(picture);
        Transform row = gold.Transform.Parent!;
        row.Find("Icon")!.GameObject.Get<Image>()!.Sprite = icon;
        row.Find("Name")!.GameObject.Get<Text>()!.Key = textKey;
    }

    public void HideWaves() => wave.Transform.Parent!.GameObject.SetActive(false);

    /// <summary>Hides the gold, for results that do not pay any.</summary>
    public void HideGold() => gold.Transform.Parent!.GameObject.SetActive(false);

    /// <summary>Hides the stars, and moves the rows up into their place.</summary>
    public void HideStars()
    {
        stars[0].Transform.Parent!.Parent!.GameObject.SetActive(false);
        Rows.AnchoredPosition = new Vector2(0, RowsYWithoutStars);
    }

    UIRect Rows => remark.Transform.Parent!.GameObject.Get<UIRect>()!;

    /// <summary>
    /// Adapts the panel's height to its rows. If it gets too high, the whole panel shrinks, to leave room for the
    /// wallet above and the gold offer below.
    /// </summary>
    void FitHeight()
    {
        const float Gap = 12;
        const float MaxOfferY = 500;
        const float MaxHeight = 905;
        IEnumerable<Transform> rows = Rows.Transform.Children.Where(static row => row.GameObject.ActiveSelf);
        float rowsHeight = rows.Sum(static row => row.GameObject.Get<UIRect>()!.SizeDelta.Y + Gap) - Gap;
        float height = -Rows.AnchoredPosition.Y + rowsHeight + RoomForButtons;
        float scale = Math.Min(1, MaxHeight / height);
        panel.SizeDelta = panel.SizeDelta with { Y = height };
        panel.Transform.LocalScale = new Vector2(scale);
        // Keep the offer on the panel's edge from covering the wallet.
        UIRect offer = btnExtra.Get<UIRect>()!;
        float maxY = (MaxOfferY - panel.AnchoredPosition.Y) / scale - height / 2;
        offer.AnchoredPosition = offer.AnchoredPosition with { Y = Math.Min(maxY, offer.AnchoredPosition.Y) };
    }

    /// <summary>
    /// Shows pictures in place of the stars: the ship and drones chosen for this battle, or the planet that it was
    /// about.
    /// </summary>
    public void ShowPictures(IReadOnlyList<Sprite> sprites)
    {
        stars[0].Transform.Parent!.Parent!.GameObject.SetActive(false);
        pictures[0].Transform.Parent!.GameObject.SetActive(true);
        for (int i = 0; i < pictures.Length; i++)
        {
            pictures[i].GameObject.SetActive(i < sprites.Count);
            pictures[i].Sprite = sprites.ElementAtOrDefault(i);
        }
    }

    /// <summary>In the first levels, beginners can only go on.</summary>
    void HideButtonsForBeginners()
    {
        bool isBeginner =
            GameManager.Instance.isCampaign
            && DecodeData.Get(SaveKeys.LEVEL) <= (isWon ? MaxBeginnerLevelWon : MaxBeginnerLevelLost);
        btnHome.SetActive(!isBeginner);
        btnHangar.SetActive(!isBeginner);
    }

    /// <summary>Turns the home button into a back button if the mode has a screen of its own to return to.</summary>
    void SetUpBackButton()
    {
        if (GameManager.Instance.Mode.ExitScene == "Home")
            return;
        btnHome.Transform.Find("Words")!.GameObject.Get<Text>()!.Key = "match_back";
        btnHome.Transform.Find("Icon")!.GameObject.Get<Image>()!.Sprite = Sprite.Load("icons/back");
    }

    void ShowReplayPrice()
    {
        int energy = GameManager.Instance.Mode.ReplayEnergy;
        Transform price = buttons.Transform.Find("Replay/Energy")!;
        price.GameObject.SetActive(energy > 0);
        price.Find("Cost")!.GameObject.Get<Text>()!.Value = Number(energy);
    }

    void ShowRemark(int passed)
    {
        string? text = FindRemark(passed);
        remark.GameObject.SetActive(text != null);
        remark.Value = text ?? "";
        SetRemarkHeight(remark.Value.Split('\n').Length);
    }

    string? FindRemark(int passed)
    {
        BattleMode mode = GameManager.Instance.Mode;
        if (isWon)
            return mode.VictoryRemark();
        if (AvailableHelp is { } help)
            return string.Join('\n', new[] { mode.DefeatRemark(passed), help.Text }.OfType<string>());
        return mode.DefeatRemark(passed) ?? AdviceText();
    }

    void SetRemarkHeight(int lines)
    {
        const int MinHeight = 60;
        const int LineHeight = 32;
        UIRect rect = remark.Get<UIRect>()!;
        rect.SizeDelta = rect.SizeDelta with { Y = Math.Max(MinHeight, LineHeight * lines) };
    }

    /// <summary>Shows the name and the description of a new booster.</summary>
    void ShowNewBooster(ItemInfo booster)
    {
        const float MinReadableSize = 22;
        SoundManager.Instance.PlaySoundUI(Sounds.SOUND_DAILYTASK_SUCCESS);
        remark.GameObject.SetActive(true);
        remark.Value = $"{Localize("home_new")} {booster.Name}\n{booster.About}";
        // If the description only fits on one line in very small text, give it two.
        if (remark.ShownSize < MinReadableSize)
            SetRemarkHeight(3);
    }

    /// <summary>Help for a player who keeps losing the newest level; null if it has just been tried.</summary>
    static RetryHelp? AvailableHelp
    {
        get
        {
            RetryHelp? help = GameManager.Instance.IsAffectDifficulty() ? RetryHelp.Find(GameManager.levelScene) : null;
            return help is { IsTried: false } ? help : null;
        }
    }

    /// <summary>Returns what a defeated player can do next, in one sentence; null if there is no advice.</summary>
    internal static string? AdviceText() => Advice?.Text;

    /// <summary>The advice to upgrade a ship, and which one; null if the player cannot afford an upgrade.</summary>
    static (string Text, int Ship)? Advice
    {
        get
        {
            if (DecodeData.Get(SaveKeys.LEVEL) <= MaxBeginnerLevelLost)
                return null;
            int ship = Ships.OwnOrFirst(Player.Instance.FirstShip);
            if (UpgradeWP.GoldForUpgrade(ship) is not { } gold)
                return null;
            return (Localize("defeat_help", UIUpgradeShip.NameOf(ship, 0), Number(gold)), ship);
        }
    }

    /// <summary>Shows a text in place of "Victory" or "Defeat".</summary>
    public void ShowTitle(string text)
    {
        title.Key = "";
        title.Value = text;
        title.Color = Color.Hex("#FFE08A");
        title.Outline = Color.Hex("#7A4200");
    }

    /// <summary>
    /// Lets the gold count up. If the player owns permanently doubled gold, the doubling is shown too.
    /// </summary>
    void CountGold()
    {
        if (
            GameManager.IsGoldDoubled
            && GameManager.Instance.Mode is (CampaignMode or EndlessMode or BossCampaignMode)
            && GameManager.goldMake > 0
            && GoldDoubleView.instanceExists
        )
            CountUp(gold, GameManager.goldMake / 2, GoldDoubleView.Instance.AutoRunDouble);
        else
            CountUp(gold, GameManager.goldMake);
    }

    /// <summary>Lets a number count up from 0.</summary>
    public static void CountUp(Text text, int total, Action? onComplete = null)
    {
        text.Value = "0";
        Tween
            .Value(0, total, CountSeconds, value => text.Value = Number((int)value), text)
            .Delay(0.5f)
            .Ease(Ease.OutCubic)
            .Unscaled()
            .OnComplete(() => onComplete?.Invoke());
    }

    /// <summary>
    /// Shows the earned stars: one after another after a win, and all at once after a defeat, because none was lost.
    /// </summary>
    public void ShowStars(int earned)
    {
        for (int i = 0; i < stars.Length; i++)
        {
            Transform star = stars[i].Transform.Child(0);
            float pitch = StarPitches[i];
            bool isEarned = i < earned;
            star.LocalScale = isEarned && !isWon ? Vector2.One : Vector2.Zero;
            if (isEarned && isWon)
                star.TweenScale(1, 0.45f)
                    .Delay(0.55f + 0.22f * i)
                    .Ease(Ease.OutBack)
                    .Unscaled()
                    .OnStart(() => SoundManager.Instance.PlaySoundUI("result-star", isOneShot: true, pitch: pitch));
        }
    }

    void SlideIn()
    {
        CanvasGroup group = GameObject.GetOrAdd<CanvasGroup>();
        group.Alpha = 0;
        group.TweenAlpha(1, 0.3f).Unscaled();
        Vector2 target = panel.AnchoredPosition;
        panel.AnchoredPosition = target - new Vector2(0, 260);
        panel.TweenAnchored(target, 0.5f).Ease(Ease.OutBack).Unscaled();
    }
}
