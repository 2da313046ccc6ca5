namespace Vantorix.Game;

/// <summary>
/// Shows the wave that all players must reach in time. It appears below the top, then moves to the corner and counts
/// down there, red at the end.
/// </summary>
public sealed class MessageStartGroup : Component
{
    const double ReadFor = 2.4;
    const double Flies = 0.5;
    const double Soon = 10;
    const float Large = 1.9f;
    const float Middling = 1.45f;

    static readonly Color Calm = Color.Hex("#FFE08A");
    static readonly Color Late = Color.Hex("#FF5A4A");
    static readonly Color Done = Color.Hex("#8CFFB0");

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
    int announced,
        lastBeat;
    double since;
    bool wasReached;

    protected override void Start() => (corner, group.Alpha) = (Rect.AnchoredPosition, 0);

    /// <summary>
    /// Shows the message in the middle once more if the player has reached the wave at the last moment.
    /// </summary>
    void ShowReached(double left)
    {
        wasReached = true;
        if (left > Soon)
            return;
        since = Time.UnscaledNow;
        SoundManager.Instance.PlaySoundUI("star", isOneShot: true);
    }

    void PlayTick(int second)
    {
        if (second != lastBeat)
            SoundManager.Instance.PlaySoundUI("count", isOneShot: true);
        lastBeat = second;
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
        if (!isStart && room.restrictWave > 1 && room.restrictWave != announced)
        {
            announced = room.restrictWave;
            since = Time.UnscaledNow;
            wasReached = false;
        }
        double left = Math.Max(0, ((isStart ? room.takeOff : room.restrictTime) - race.Now) / 1000);
        double passed = Time.UnscaledNow - since;
        if (isReached && !wasReached)
            ShowReached(left);
        else if (!isStart && !isReached && left <= Soon)
            PlayTick((int)Math.Ceiling(left));
        group.Alpha = isStart || announced > 0 ? 1 : 0;
        txtWave.Value = isStart ? Localize("survival_take_off") : Localize("survival_wave_limit", announced);
        txtTime.Value =
            isReached || (isStart && left <= 0)
                ? ""
                : TimeSpan
                    .FromSeconds(Math.Ceiling(left))
                    .ToString("m\\:ss", System.Globalization.CultureInfo.InvariantCulture);
        txtTime.Color = !isStart && left <= Soon ? Late : Calm;
        txtWave.Color = isReached ? Done : Color.White;
        done.SetActive(isReached);
        float way = isStart ? 0 : (float)Math.Clamp((passed - ReadFor) / Flies, 0, 1);
        way = way * way * (3 - 2 * way);
        // While it moves, draw it below enemies and bullets; in the corner, above everything.
        GameObject.Get<Canvas>()!.SortingLayer = way < 1 ? "Notices" : "Hud";
        // The number pulses in the last seconds.
        float beat = !isStart && !isReached && left <= Soon ? 1 + 0.12f * (float)Math.Abs(Math.Sin(left * Math.PI)) : 1;
        float size = isStart ? Large : Middling;
        Rect.AnchoredPosition = Vector2.Lerp(isStart ? middle : above, corner, way);
        Transform.LocalScale = new Vector2((size + (1 - size) * way) * beat);
    }
}
