namespace Vantorix.Game;

/// <summary>
/// Shows the wave limit: a wave that all players must reach in time. A new limit appears below the top, then moves to
/// the corner and counts down there, red at the end. Before the race, the notice counts down to the start.
/// </summary>
public sealed class WaveLimitNotice : Component
{
    const double SecondsBeforeMove = 2.4;
    const double MoveSeconds = 0.5;
    const double UrgentSeconds = 10;
    const float TakeOffScale = 1.9f;
    const float WaveLimitScale = 1.45f;

    static readonly Color CalmColor = Color.FromHex("#FFE08A");
    static readonly Color UrgentColor = Color.FromHex("#FF5A4A");
    static readonly Color ReachedColor = Color.FromHex("#8CFFB0");

    public Text WaveText = null!;
    public Text TimeLeftText = null!;
    public GameObject ReachedMark = null!;
    public ControlGroup CanvasGroup = null!;

    /// <summary>Position of the countdown to the start, relative to the corner.</summary>
    public Vector2 TakeOffPosition = new(-360, -440);

    /// <summary>Position of a new wave limit, relative to the corner. It is above the gifts.</summary>
    public Vector2 NewLimitPosition = new(-330, -206);

    Vector2 cornerPosition;
    int announcedWave;
    int lastTickSecond;
    double announcedAt;
    bool hasHandledReached;

    UIRect Rect => GameObject.Get<UIRect>()!;

    protected override void Start()
    {
        cornerPosition = Rect.AnchoredPosition;
        CanvasGroup.Alpha = 0;
    }

    protected override void Update()
    {
        if (SurvivalRace.Current is not { Result: null, IsDefeated: false } race)
            CanvasGroup.Alpha = 0;
        else if (race.IsFlying)
            ShowWaveLimit(race);
        else
            ShowCountdownToStart(race);
    }

    void ShowCountdownToStart(SurvivalRace race)
    {
        double secondsLeft = GetSecondsUntil(race.State.FirstWaveTime, race);
        CanvasGroup.Alpha = 1;
        WaveText.Value = Localize("survival_take_off");
        WaveText.Color = Color.White;
        TimeLeftText.Value = secondsLeft > 0 ? FormatTime(secondsLeft) : "";
        TimeLeftText.Color = CalmColor;
        ReachedMark.SetActive(false);
        PlaceOnWayToCorner(TakeOffPosition, TakeOffScale, progress: 0, pulse: 1);
    }

    void ShowWaveLimit(SurvivalRace race)
    {
        AnnounceNewLimit(race.State.RequiredWave);
        double secondsLeft = GetSecondsUntil(race.State.RequiredWaveTime, race);
        double secondsShown = Time.UnscaledNow - announcedAt;
        bool isReached = race.HasReached(race.State.RequiredWave);
        bool isUrgent = !isReached && secondsLeft <= UrgentSeconds;
        if (isReached && !hasHandledReached)
            OnLimitReached(secondsLeft);
        else if (isUrgent)
            PlayTick((int)Math.Ceiling(secondsLeft));
        // Without a limit, there is nothing to show.
        CanvasGroup.Alpha = announcedWave > 0 ? 1 : 0;
        WaveText.Value = Localize("survival_wave_limit", announcedWave);
        WaveText.Color = isReached ? ReachedColor : Color.White;
        TimeLeftText.Value = isReached ? "" : FormatTime(secondsLeft);
        TimeLeftText.Color = isUrgent ? UrgentColor : CalmColor;
        ReachedMark.SetActive(isReached);
        // The notice pulses in the last seconds.
        float pulse = 1;
        if (isUrgent)
            pulse = 1 + 0.12f * (float)Math.Abs(Math.Sin(secondsLeft * Math.PI));
        float progress = (float)Math.Clamp((secondsShown - SecondsBeforeMove) / MoveSeconds, 0, 1);
        PlaceOnWayToCorner(NewLimitPosition, WaveLimitScale, progress, pulse);
    }

    void AnnounceNewLimit(int wave)
    {
        if (wave <= 1 || wave == announcedWave)
            return;
        announcedWave = wave;
        announcedAt = Time.UnscaledNow;
        hasHandledReached = false;
    }

    /// <param name="raceTime">A time of the race in milliseconds.</param>
    static double GetSecondsUntil(double raceTime, SurvivalRace race) => Math.Max(0, (raceTime - race.Now) / 1000);

    /// <param name="progress">0 at the first position, 1 in the corner.</param>
    /// <param name="pulse">A factor for the size.</param>
    void PlaceOnWayToCorner(Vector2 firstPosition, float firstScale, float progress, float pulse)
    {
        // Slow at both ends of the way.
        float eased = progress * progress * (3 - 2 * progress);
        // While it moves, draw it below enemies and bullets; in the corner, above everything.
        GameObject.Get<Canvas>()!.SortingLayer = eased < 1 ? "Notices" : "Hud";
        Rect.AnchoredPosition = Vector2.Lerp(firstPosition, cornerPosition, eased);
        Transform.LocalScale = new Vector2((firstScale + (1 - firstScale) * eased) * pulse);
    }

    /// <summary>
    /// If the player has reached the wave at the last moment, shows the notice outside the corner once more.
    /// </summary>
    void OnLimitReached(double secondsLeft)
    {
        hasHandledReached = true;
        if (secondsLeft > UrgentSeconds)
            return;
        // The notice starts again from its first position.
        announcedAt = Time.UnscaledNow;
        SoundManager.Instance.PlayInterfaceSound("star", isOneShot: true);
    }

    void PlayTick(int second)
    {
        if (second != lastTickSecond)
            SoundManager.Instance.PlayInterfaceSound("count", isOneShot: true);
        lastTickSecond = second;
    }

    static string FormatTime(double seconds) =>
        TimeSpan
            .FromSeconds(Math.Ceiling(seconds))
            .ToString("m\\:ss", System.Globalization.CultureInfo.InvariantCulture);
}
