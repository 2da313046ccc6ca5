namespace Vantorix.Game;

/// <summary>
/// Shows the wave that all players must reach in time. It appears below the top, then moves to the corner and counts
/// down there, red at the end.
/// </summary>
public sealed class WaveLimitNotice : Component
{
    const double SecondsBeforeMove = 2.4;
    const double MoveSeconds = 0.5;
    const double UrgentSeconds = 10;
    const float TakeOffScale = 1.9f;
    const float WaveLimitScale = 1.45f;

    static readonly Color CalmColour = Color.FromHex("#FFE08A");
    static readonly Color UrgentColour = Color.FromHex("#FF5A4A");
    static readonly Color ReachedColour = Color.FromHex("#8CFFB0");

    public Text WaveText = null!;
    public Text TimeLeftText = null!;
    public GameObject ReachedMark = null!;
    public ControlGroup CanvasGroup = null!;

    /// <summary>
    /// Positions relative to the corner: for the countdown to the start, and for a new wave limit, above the gifts.
    /// </summary>
    public Vector2 TakeOffPosition = new(-360, -440);
    public Vector2 NewLimitPosition = new(-330, -206);

    Vector2 cornerPosition;
    int announcedWave;
    int lastTickSecond;
    double announcedAt;
    bool hasShownReached;

    protected override void Start()
    {
        cornerPosition = Rect.AnchoredPosition;
        CanvasGroup.Alpha = 0;
    }

    /// <summary>
    /// Shows the message in the middle once more if the player has reached the wave at the last moment.
    /// </summary>
    void ShowReached(double secondsLeft)
    {
        hasShownReached = true;
        if (secondsLeft > UrgentSeconds)
            return;
        announcedAt = Time.NowIncludingPauses;
        SoundManager.Instance.PlayInterfaceSound("star", isOneShot: true);
    }

    void PlayTick(int second)
    {
        if (second != lastTickSecond)
            SoundManager.Instance.PlayInterfaceSound("count", isOneShot: true);
        lastTickSecond = second;
    }

    UIRect Rect => GameObject.Get<UIRect>()!;

    protected override void Update()
    {
        if (SurvivalRace.Current is not { Result: null, HasFallen: false, Room: var room } race)
        {
            CanvasGroup.Alpha = 0;
            return;
        }
        bool isStart = !race.IsFlying;
        bool isReached = !isStart && race.HasReached(room.RequiredWave);
        if (!isStart && room.RequiredWave > 1 && room.RequiredWave != announcedWave)
        {
            announcedWave = room.RequiredWave;
            announcedAt = Time.NowIncludingPauses;
            hasShownReached = false;
        }
        double deadline = isStart ? room.FirstWaveTime : room.RequiredWaveTime;
        double secondsLeft = Math.Max(0, (deadline - race.Now) / 1000);
        double secondsShown = Time.NowIncludingPauses - announcedAt;
        bool isLate = !isStart && secondsLeft <= UrgentSeconds;
        if (isReached && !hasShownReached)
            ShowReached(secondsLeft);
        else if (isLate && !isReached)
            PlayTick((int)Math.Ceiling(secondsLeft));
        CanvasGroup.Alpha = isStart || announcedWave > 0 ? 1 : 0;
        WaveText.Value = isStart ? Localize("survival_take_off") : Localize("survival_wave_limit", announcedWave);
        bool isTimeHidden = isReached || (isStart && secondsLeft <= 0);
        TimeLeftText.Value = isTimeHidden ? "" : FormatTime(secondsLeft);
        TimeLeftText.Color = isLate ? UrgentColour : CalmColour;
        WaveText.Color = isReached ? ReachedColour : Color.White;
        ReachedMark.SetActive(isReached);
        float progress = isStart ? 0 : (float)Math.Clamp((secondsShown - SecondsBeforeMove) / MoveSeconds, 0, 1);
        // Ease in and out.
        progress = progress * progress * (3 - 2 * progress);
        // While it moves, draw it below enemies and bullets; in the corner, above everything.
        GameObject.Get<Canvas>()!.SortingLayer = progress < 1 ? "Notices" : "Hud";
        // The number pulses in the last seconds.
        float pulse = 1;
        if (isLate && !isReached)
            pulse = 1 + 0.12f * (float)Math.Abs(Math.Sin(secondsLeft * Math.PI));
        float scale = isStart ? TakeOffScale : WaveLimitScale;
        Rect.AnchoredPosition = Vector2.Lerp(isStart ? TakeOffPosition : NewLimitPosition, cornerPosition, progress);
        Transform.LocalScale = new Vector2((scale + (1 - scale) * progress) * pulse);
    }

    static string FormatTime(double seconds) =>
        TimeSpan
            .FromSeconds(Math.Ceiling(seconds))
            .ToString("m\\:ss", System.Globalization.CultureInfo.InvariantCulture);
}
