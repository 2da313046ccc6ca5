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

    /// <summary>Position of the countdown to the start, relative to the corner.</summary>
    public Vector2 TakeOffPosition = new(-360, -440);

    /// <summary>Position of a new wave limit, relative to the corner. It is above the gifts.</summary>
    public Vector2 NewLimitPosition = new(-330, -206);

    Vector2 cornerPosition;
    int announcedWave;
    int lastTickSecond;
    double announcedAt;
    bool hasShownReached;

    UIRect Rect => GameObject.Get<UIRect>()!;

    protected override void Start()
    {
        cornerPosition = Rect.AnchoredPosition;
        CanvasGroup.Alpha = 0;
    }

    protected override void Update()
    {
        if (SurvivalRace.Current is not { Result: null, HasFallen: false, Room: var room } race)
        {
            CanvasGroup.Alpha = 0;
            return;
        }
        bool isStart = !race.IsFlying;
        if (!isStart && room.RequiredWave > 1 && room.RequiredWave != announcedWave)
        {
            announcedWave = room.RequiredWave;
            announcedAt = Time.NowIncludingPauses;
            hasShownReached = false;
        }
        double deadline = isStart ? room.FirstWaveTime : room.RequiredWaveTime;
        double secondsLeft = Math.Max(0, (deadline - race.Now) / 1000);
        double secondsShown = Time.NowIncludingPauses - announcedAt;
        bool isReached = !isStart && race.HasReached(room.RequiredWave);
        bool isLate = !isStart && secondsLeft <= UrgentSeconds;
        if (isReached && !hasShownReached)
            ShowReached(secondsLeft);
        else if (isLate && !isReached)
            PlayTick((int)Math.Ceiling(secondsLeft));
        CanvasGroup.Alpha = isStart || announcedWave > 0 ? 1 : 0;
        WaveText.Value = isStart ? Localize("survival_take_off") : Localize("survival_wave_limit", announcedWave);
        WaveText.Color = isReached ? ReachedColour : Color.White;
        bool isTimeHidden = isReached || (isStart && secondsLeft <= 0);
        TimeLeftText.Value = isTimeHidden ? "" : FormatTime(secondsLeft);
        TimeLeftText.Color = isLate ? UrgentColour : CalmColour;
        ReachedMark.SetActive(isReached);
        // The number pulses in the last seconds.
        float pulse = 1;
        if (isLate && !isReached)
            pulse = 1 + 0.12f * (float)Math.Abs(Math.Sin(secondsLeft * Math.PI));
        if (isStart)
            MoveToCorner(TakeOffPosition, TakeOffScale, progress: 0, pulse);
        else
        {
            float progress = (float)Math.Clamp((secondsShown - SecondsBeforeMove) / MoveSeconds, 0, 1);
            MoveToCorner(NewLimitPosition, WaveLimitScale, progress, pulse);
        }
    }

    /// <param name="progress">0 at the first position, 1 in the corner.</param>
    void MoveToCorner(Vector2 firstPosition, float firstScale, float progress, float pulse)
    {
        // Slow at both ends of the way.
        float eased = progress * progress * (3 - 2 * progress);
        // While it moves, draw it below enemies and bullets; in the corner, above everything.
        GameObject.Get<Canvas>()!.SortingLayer = eased < 1 ? "Notices" : "Hud";
        Rect.AnchoredPosition = Vector2.Lerp(firstPosition, cornerPosition, eased);
        Transform.LocalScale = new Vector2((firstScale + (1 - firstScale) * eased) * pulse);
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

    static string FormatTime(double seconds) =>
        TimeSpan
            .FromSeconds(Math.Ceiling(seconds))
            .ToString("m\\:ss", System.Globalization.CultureInfo.InvariantCulture);
}
