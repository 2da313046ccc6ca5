namespace Vantorix.Game;

/// <summary>
/// Shows the wave that all players must reach in time. It appears below the top, then moves to the corner and counts
/// down there, red at the end.
/// </summary>
public sealed class MessageStartGroup : Component
{
    const double ReadSeconds = 2.4;
    const double FlightSeconds = 0.5;
    const double FinalSeconds = 10;
    const float StartScale = 1.9f;
    const float WaveLimitScale = 1.45f;

    static readonly Color CalmColour = Color.Hex("#FFE08A");
    static readonly Color LateColour = Color.Hex("#FF5A4A");
    static readonly Color ReachedColour = Color.Hex("#8CFFB0");

    public Text txtWave = null!;
    public Text txtTime = null!;
    public GameObject done = null!;
    public CanvasGroup group = null!;

    /// <summary>
    /// Positions relative to the corner: for the countdown to the start, and for a new wave limit, above the gifts.
    /// </summary>
    public Vector2 middle = new(-360, -440);
    public Vector2 above = new(-330, -206);

    Vector2 corner;
    int announcedWave;
    int lastTickSecond;
    double announcedAt;
    bool hasShownReached;

    protected override void Start()
    {
        corner = Rect.AnchoredPosition;
        group.Alpha = 0;
    }

    /// <summary>
    /// Shows the message in the middle once more if the player has reached the wave at the last moment.
    /// </summary>
    void ShowReached(double secondsLeft)
    {
        hasShownReached = true;
        if (secondsLeft > FinalSeconds)
            return;
        announcedAt = Time.UnscaledNow;
        SoundManager.Instance.PlaySoundUI("star", isOneShot: true);
    }

    void PlayTick(int second)
    {
        if (second != lastTickSecond)
            SoundManager.Instance.PlaySoundUI("count", isOneShot: true);
        lastTickSecond = second;
    }

    UIRect Rect => GameObject.Get<UIRect>()!;

    protected override void Update()
    {
        if (SurvivalManager.Current is not { Result: null, HasFallen: false, Room: var room } race)
        {
            group.Alpha = 0;
            return;
        }
        bool isStart = !race.IsFlying;
        bool isReached = !isStart && race.HasReached(room.restrictWave);
        if (!isStart && room.restrictWave > 1 && room.restrictWave != announcedWave)
        {
            announcedWave = room.restrictWave;
            announcedAt = Time.UnscaledNow;
            hasShownReached = false;
        }
        double deadline = isStart ? room.takeOff : room.restrictTime;
        double secondsLeft = Math.Max(0, (deadline - race.Now) / 1000);
        double secondsShown = Time.UnscaledNow - announcedAt;
        bool isLate = !isStart && secondsLeft <= FinalSeconds;
        if (isReached && !hasShownReached)
            ShowReached(secondsLeft);
        else if (isLate && !isReached)
            PlayTick((int)Math.Ceiling(secondsLeft));
        group.Alpha = isStart || announcedWave > 0 ? 1 : 0;
        txtWave.Value = isStart ? Localize("survival_take_off") : Localize("survival_wave_limit", announcedWave);
        bool isTimeHidden = isReached || (isStart && secondsLeft <= 0);
        txtTime.Value = isTimeHidden ? "" : FormatTime(secondsLeft);
        txtTime.Color = isLate ? LateColour : CalmColour;
        txtWave.Color = isReached ? ReachedColour : Color.White;
        done.SetActive(isReached);
        float progress = isStart ? 0 : (float)Math.Clamp((secondsShown - ReadSeconds) / FlightSeconds, 0, 1);
        // Ease in and out.
        progress = progress * progress * (3 - 2 * progress);
        // While it moves, draw it below enemies and bullets; in the corner, above everything.
        GameObject.Get<Canvas>()!.SortingLayer = progress < 1 ? "Notices" : "Hud";
        // The number pulses in the last seconds.
        float pulse = 1;
        if (isLate && !isReached)
            pulse = 1 + 0.12f * (float)Math.Abs(Math.Sin(secondsLeft * Math.PI));
        float scale = isStart ? StartScale : WaveLimitScale;
        Rect.AnchoredPosition = Vector2.Lerp(isStart ? middle : above, corner, progress);
        Transform.LocalScale = new Vector2((scale + (1 - scale) * progress) * pulse);
    }

    static string FormatTime(double seconds) =>
        TimeSpan
            .FromSeconds(Math.Ceiling(seconds))
            .ToString("m\\:ss", System.Globalization.CultureInfo.InvariantCulture);
}
