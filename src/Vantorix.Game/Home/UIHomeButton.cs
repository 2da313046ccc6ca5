namespace Vantorix.Game;

/// <summary>Shows what has opened since the last visit: one new thing at a time. It lies in nobody's way, and goes with the first press, which does what it would have done.</summary>
public sealed class UIHomeButton : Component, IBackStep
{
    const float ShownFor = 7, ComesIn = 0.35f;
    const string StageKey = "FeatureStage", EventDayKey = "EventCardDay";

    /// <summary>Who comes back after so many levels has met the older things already.</summary>
    const int LevelsToLookBack = 12;

    public GameObject? panelNewFeature;
    public Image? imgFeature;
    public Text? txtHead, txtFeature, txtAbout;
    public HomeGuide? guide;

    public bool IsIntroducing => IsShown;

    /// <summary>The campaign level as the screen found it.</summary>
    public int lvCheck { get; private set; }

    public bool IsShown => panelNewFeature is { ActiveSelf: true };

    protected override void Wake() => lvCheck = HomeWays.Level;

    /// <summary>A stage is the level with which something is introduced.</summary>
    public static int GetStageShow(int stage) => MGEncryptedData.GetInt(StageKey + stage);

    public static void SetStageShow(int stage, int value) => MGEncryptedData.SetInt(StageKey + stage, value);

    HomeWay? Next() => HomeWays.All
        .Where(way => way.Introduced > 1 && way.Introduced <= lvCheck && way.Introduced > lvCheck - LevelsToLookBack && way.IsThere)
        .OrderBy(static way => way.Introduced)
        .FirstOrDefault(static way => GetStageShow(way.Introduced) == 0);

    /// <summary>Its button stays where the hand points until the player has read it.</summary>
    EventWay? telling;

    /// <summary>One a day, for half a dozen may begin at once: what ends soon goes first, then the festival, then the shortest. The list behind the button has them all.</summary>
    static EventWay? NextEvent => MGEncryptedData.GetInt(EventDayKey) == DayMark.Today ? null
        : Array.Find(EventWay.All, static way => way.IsEnding) ?? EventWay.All.Where(static way => way.IsNew).MinBy(static way => way == EventWay.All[0] ? TimeSpan.Zero : way.Left());

    public bool IsShowNewFeature() => Next() != null || NextEvent != null;

    public void CheckShowNewFeature()
    {
        if (panelNewFeature == null)
            return;
        if (Next() is { } way)
        {
            SetStageShow(way.Introduced, 1);
            Show(way, way.Picture, way.Text, LocalizationManager.Instance.GetLocalizedValueWithDefault(way.About, ""));
        }
        else if (NextEvent is { } begun)
        {
            telling = begun;
            MGEncryptedData.SetInt(EventDayKey, DayMark.Today);
            txtHead!.Key = begun.IsNew ? "home_new" : "event_last_day";
            Show(HomeWays.Events, begun.Picture, begun.Title, WordsOf(begun));
        }
    }

    static string WordsOf(EventWay way) => way.News + "\n" + way.Time;

    void Show(HomeWay way, string picture, string title, string about)
    {
        imgFeature!.Sprite = Sprite.Load(picture);
        txtFeature!.Key = title;
        if (txtAbout != null)
            txtAbout.Value = about;
        panelNewFeature!.SetActive(true);
        panelNewFeature.Transform.LocalScale = Vector2.Zero;
        panelNewFeature.Transform.TweenScale(1, ComesIn).Ease(Ease.OutBack).Unscaled();
        guide?.PointAt(way);
        left = ShownFor;
    }

    /// <summary>Seconds in which somebody was there to read it: it comes only once.</summary>
    float left;

    protected override void Update()
    {
        if (!IsShown || World.IsPaused)
            return;
        if (telling != null && txtAbout != null)
            txtAbout.Value = WordsOf(telling);
        // What lies over it takes the press, and the player's eyes.
        if (!PopupManager.IsScreenFree)
            return;
        left -= Time.UnscaledDelta;
        if (left <= 0 || Input.PointerDown)
            Close();
    }

    /// <summary>Whoever hurries home has not read it yet.</summary>
    bool IBackStep.GoBack()
    {
        if (!IsShown || PopupManager.Instance.popupStacks.Count > 0)
            return false;
        if (!EventBackButton.Instance.IsNew)
            Close();
        return true;
    }

    protected override void OnDestroy() => MarkTold();

    void MarkTold()
    {
        telling?.MarkTold();
        telling = null;
    }

    void Close()
    {
        MarkTold();
        panelNewFeature?.SetActive(false);
    }
}
