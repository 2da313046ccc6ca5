using System.Globalization;

namespace Vantorix.Game;

/// <summary>The result panel of a battle, shown over the dimmed field.</summary>
public sealed partial class BattleResult : Component
{
    const float CountTime = 1.1f;
    const float RowsWithoutStars = -196;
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
        level.Value = battle.Mode.Title is var (title, line)
            ? line == ""
                ? title
                : $"{title} · {line}"
            : Localize("title_level_with_value", GameManager.levelScene);
        int passed =
            waves == null ? 0
            : isWon ? waves.waveLength
            : Math.Max(0, waves.countWave - 1);
        wave.Value = $"{passed}/{waves?.waveLength}";
        ShowStars(0);
        battle.Mode.Show(this, passed);
        ShowRemark(passed);
        time.Value = TimeOf(battle.timebonus);
        SoundManager.Instance.PlayMusic(isWon ? GAMESTATE.MUSIC_VICTORY2 : GAMESTATE.MUSIC_DEFEAT, false);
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
        Fit();
        SlideIn();
        StartRoutine(ShowOffersAndButtons());
    }

    /// <summary>Formats a time as minutes and seconds. Minutes can exceed 59 in long endless runs.</summary>
    public static string TimeOf(float seconds) =>
        string.Create(CultureInfo.InvariantCulture, $"{(int)seconds / 60:00}:{(int)seconds % 60:00}");

    /// <summary>Replaces gold with another currency, for modes that pay in their own.</summary>
    public void ShowCurrency(string picture, string textKey)
    {
        Sprite drawing = Sprite.Load(picture);
        Transform row = gold.Transform.Parent!;
        row.Find("Icon")!.GameObject.Get<Image>()!.Sprite = drawing;
        row.Find("Name")!.GameObject.Get<Text>()!.Key = textKey;
    }

    public void HideWaves() => wave.Transform.Parent!.GameObject.SetActive(false);

    /// <summary>Hides the gold, for results that do not pay any.</summary>
    public void HideGold() => gold.Transform.Parent!.GameObject.SetActive(false);

    /// <summary>Hides the stars, and moves the rows up into their place.</summary>
    public void HideStars()
    {
        stars[0].Transform.Parent!.Parent!.GameObject.SetActive(false);
        Rows.AnchoredPosition = new Vector2(0, RowsWithoutStars);
    }

    UIRect Rows => remark.Transform.Parent!.GameObject.Get<UIRect>()!;

    /// <summary>
    /// Adapts the panel's height to its rows. If it gets too high, the whole panel shrinks, to leave room for the
    /// wallet above and the gold offer below.
    /// </summary>
    void Fit()
    {
        const float Gap = 12;
        const float HighestSign = 500;
        const float Highest = 905;
        float height =
            Rows.Transform.Children.Where(static row => row.GameObject.ActiveSelf)
                .Sum(static row => row.GameObject.Get<UIRect>()!.SizeDelta.Y + Gap) - Gap;
        panel.SizeDelta = panel.SizeDelta with { Y = -Rows.AnchoredPosition.Y + height + RoomForButtons };
        float scale = Math.Min(1, Highest / panel.SizeDelta.Y);
        panel.Transform.LocalScale = new Vector2(scale);
        // Keep the offer on the panel's edge from covering the wallet.
        UIRect sign = btnExtra.Get<UIRect>()!;
        sign.AnchoredPosition = sign.AnchoredPosition with
        {
            Y = Math.Min(
                (HighestSign - panel.AnchoredPosition.Y) / scale - panel.SizeDelta.Y / 2,
                sign.AnchoredPosition.Y
            ),
        };
    }

    /// <summary>
    /// Shows pictures in place of the stars: the ship and drones chosen for this battle, or the planet that it was
    /// about.
    /// </summary>
    public void ShowPictures(IReadOnlyList<Sprite> craft)
    {
        stars[0].Transform.Parent!.Parent!.GameObject.SetActive(false);
        pictures[0].Transform.Parent!.GameObject.SetActive(true);
        for (int i = 0; i < pictures.Length; i++)
        {
            pictures[i].GameObject.SetActive(i < craft.Count);
            pictures[i].Sprite = craft.ElementAtOrDefault(i);
        }
    }

    /// <summary>In the first levels, beginners can only go on.</summary>
    void HideButtonsForBeginners()
    {
        bool isBeginner =
            GameManager.Instance.isCampaign
            && DecodeData.Get(GAMESTATE.LEVEL) <= (isWon ? MaxBeginnerLevelWon : MaxBeginnerLevelLost);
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
        BattleMode mode = GameManager.Instance.Mode;
        string? words =
            isWon ? mode.VictoryRemark()
            : Retry is { } help ? string.Join('\n', new[] { mode.DefeatRemark(passed), help.Text }.OfType<string>())
            : mode.DefeatRemark(passed) ?? AdviceText();
        remark.GameObject.SetActive(words != null);
        remark.Value = words ?? "";
        MakeRoom(remark.Value.Split('\n').Length);
    }

    void MakeRoom(int lines)
    {
        const int TwoLines = 60;
        const int Line = 32;
        remark.Get<UIRect>()!.SizeDelta = remark.Get<UIRect>()!.SizeDelta with { Y = Math.Max(TwoLines, Line * lines) };
    }

    /// <summary>Shows the name and the description of a new booster.</summary>
    void ShowNewBooster(ItemInfo thing)
    {
        const float Readable = 22;
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_DAILYTASK_SUCCESS);
        remark.GameObject.SetActive(true);
        remark.Value = $"{Localize("home_new")} {thing.Name}\n{thing.About}";
        // If the description only fits on one line in very small text, give it two.
        if (remark.ShownSize < Readable)
            MakeRoom(3);
    }

    /// <summary>Help for a player who keeps losing the newest level; null if it has just been tried.</summary>
    static RetryHelp? Retry =>
        GameManager.Instance.IsAffectDifficulty() && RetryHelp.Find(GameManager.levelScene) is { IsTried: false } help
            ? help
            : null;

    /// <summary>Returns what a defeated player can do next, in one sentence; null if there is no advice.</summary>
    internal static string? AdviceText() => Advice?.Words;

    /// <summary>The advice to upgrade a ship, and which one; null if the player cannot afford an upgrade.</summary>
    static (string Words, int Ship)? Advice =>
        DecodeData.Get(GAMESTATE.LEVEL) > MaxBeginnerLevelLost
        && Ships.OwnOrFirst(Player.Instance.FirstShip) is var ship
        && UpgradeWP.GoldForUpgrade(ship) is { } gold
            ? (Localize("defeat_help", UIUpgradeShip.NameOf(ship, 0), Number(gold)), ship)
            : null;

    /// <summary>Shows a text in place of "Victory" or "Defeat".</summary>
    public void ShowTitle(string words)
    {
        title.Key = "";
        title.Value = words;
        (title.Color, title.Outline) = (Color.Hex("#FFE08A"), Color.Hex("#7A4200"));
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
    public static void CountUp(Text text, int to, Action? then = null)
    {
        text.Value = "0";
        Tween
            .Value(0, to, CountTime, now => text.Value = Number((int)now), text)
            .Delay(0.5f)
            .Ease(Ease.OutCubic)
            .Unscaled()
            .OnComplete(() => then?.Invoke());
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
            star.LocalScale = i < earned && !isWon ? Vector2.One : Vector2.Zero;
            if (i < earned && isWon)
                star.TweenScale(1, 0.45f)
                    .Delay(0.55f + 0.22f * i)
                    .Ease(Ease.OutBack)
                    .Unscaled()
                    .OnStart(() => SoundManager.Instance.PlaySoundUI("result-star", isOneShot: true, pitch: pitch));
        }
    }

    void SlideIn()
    {
        CanvasGroup all = GameObject.GetOrAdd<CanvasGroup>();
        all.Alpha = 0;
        all.TweenAlpha(1, 0.3f).Unscaled();
        Vector2 place = panel.AnchoredPosition;
        panel.AnchoredPosition = place - new Vector2(0, 260);
        panel.TweenAnchored(place, 0.5f).Ease(Ease.OutBack).Unscaled();
    }
}
