namespace Vantorix.Game;

/// <summary>
/// Announces features and events that have opened since the last visit, one at a time. It does not block the screen: the first press closes it and
/// still has its usual effect.
/// </summary>
public sealed class UIHomeButton : Component, IBackStep
{
    const float ShownFor = 7, ComesIn = 0.35f;
    const string StageKey = "FeatureStage", EventDayKey = "EventCardDay";

    /// <summary>Features introduced more levels ago than this are not announced, since the player has met them already.</summary>
    const int LevelsToLookBack = 12;

    public GameObject? panelNewFeature;
    public Image? imgFeature;
    public Text? txtHead, txtFeature, txtAbout;
    public HomeGuide? guide;

    public bool IsIntroducing => IsShown;

    /// <summary>The campaign level when the screen opened.</summary>
    public int lvCheck { get; private set; }

    public bool IsShown => panelNewFeature is { ActiveSelf: true };

    protected override void Wake() => lvCheck = HomeWays.Level;

    /// <summary>Returns 1 if the feature of a stage was announced. The stage is the level that introduces the feature.</summary>
    public static int GetStageShow(int stage) => MGEncryptedData.GetInt(StageKey + stage);

    public static void SetStageShow(int stage, int value) => MGEncryptedData.SetInt(StageKey + stage, value);

    HomeWay? Next() => HomeWays.All
        .Where(way => way.Introduced > 1 && way.Introduced <= lvCheck && way.Introduced > lvCheck - LevelsToLookBack && way.IsThere)
        .OrderBy(static way => way.Introduced)
        .FirstOrDefault(static way => GetStageShow(way.Introduced) == 0);

    /// <summary>
    /// The event that is being announced. It is marked as announced only afterwards, so that its button stays where the hand points.
    /// </summary>
    EventWay? telling;

    /// <summary>
    /// The event to announce, at most one a day, since several may start at once. One that ends soon goes first, then the festival, then the one with
    /// the least time left. The button leads to a list of all events.
    /// </summary>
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

    /// <summary>Seconds left until the announcement closes. They only count while the player can read it, because it appears only once.</summary>
    float left;

    protected override void Update()
    {
        if (!IsShown || World.IsPaused)
            return;
        if (telling != null && txtAbout != null)
            txtAbout.Value = WordsOf(telling);
        // A popup on top takes the input and hides the announcement.
        if (!PopupManager.IsScreenFree)
            return;
        left -= Time.UnscaledDelta;
        if (left <= 0 || Input.PointerDown)
            Close();
    }

    /// <summary>Right after the screen has opened, the key press was probably meant for the previous one.</summary>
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
