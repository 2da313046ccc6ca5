using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Regenerates play energy, one point per interval, even while the game is closed. Menu screens that show the energy
/// have this component.
/// </summary>
public sealed class EnergyRegeneration : Component
{
    internal const string IntervalStartKey = "EnergyTimeline3";

    static EnergyRegeneration? current;

    public static EnergyRegeneration? Instance => current.Exists() ? current : null;

    /// <summary>The countdown to the next point, hidden while the energy is full.</summary>
    public GameObject? Countdown;
    public Text? CountdownText;
    public Text? EnergyText;
    public Image? EnergyBar;

    DateTime nextPointTime;

    /// <summary>Whether the energy was full in the last frame, so that nothing was being counted down.</summary>
    bool wasFull;

    static TimeSpan TimePerPoint => TimeSpan.FromSeconds(Math.Max(1, OperatorSettings.SecondsPerEnergy));

    static bool IsFull => PlayerEnergy.GetAmount() >= GameNumbers.MaxEnergy;

    /// <summary>
    /// Adds the points that are due, and returns whether there is enough energy. Screens without this component, such
    /// as the result of a battle, depend on this.
    /// </summary>
    public static bool RegenerateAndCheckEnergy(int needed)
    {
        if (PlayerEnergy.GetAmount() < needed)
            GrantDueEnergy();
        return PlayerEnergy.GetAmount() >= needed;
    }

    protected override void Wake() => current = this;

    protected override void Start()
    {
        RegenerateAndShowEnergy();
        wasFull = IsFull;
    }

    /// <summary>Adds the points that are due, and counts down to the next one.</summary>
    public void RegenerateAndShowEnergy()
    {
        nextPointTime = GrantDueEnergy() + TimePerPoint;
        ShowEnergy();
    }

    /// <summary>
    /// Adds the points that are due. Returns the start of the current interval, so that the time already waited counts
    /// towards the next point.
    /// </summary>
    static DateTime GrantDueEnergy()
    {
        DateTime now = TrustedTime.Instance.Now;
        DateTime intervalStart = PlayerValues.ReadTimestamp(IntervalStartKey, now);
        if (IsFull)
            return intervalStart;
        long points = Math.Max(0, (now - intervalStart).Ticks / TimePerPoint.Ticks);
        if (points > 0)
            PlayerEnergy.ChangeAmount((int)Math.Min(points, GameNumbers.MaxEnergy - PlayerEnergy.GetAmount()));
        bool wasClockSetBack = intervalStart > now;
        intervalStart = wasClockSetBack ? now : intervalStart + points * TimePerPoint;
        PlayerValues.WriteTimestamp(IntervalStartKey, intervalStart);
        return intervalStart;
    }

    /// <summary>Starts to wait for the next point. Called when energy is spent that was full.</summary>
    public static void StartInterval() => PlayerValues.WriteTimestamp(IntervalStartKey, TrustedTime.Instance.Now);

    public void ShowEnergy()
    {
        int energy = PlayerEnergy.GetAmount();
        if (EnergyText != null)
            EnergyText.Value = energy.ToString(CultureInfo.InvariantCulture);
        if (EnergyBar != null)
            EnergyBar.Fill = Math.Min(1, (float)energy / GameNumbers.MaxEnergy);
    }

    protected override void Update()
    {
        bool isFull = IsFull;
        Countdown?.SetActive(!isFull);
        bool hasIntervalBegun = wasFull && !isFull;
        wasFull = isFull;
        if (hasIntervalBegun)
            RegenerateAndShowEnergy();
        if (isFull)
            return;
        TimeSpan left = nextPointTime - TrustedTime.Instance.Now;
        if (left <= TimeSpan.Zero)
            RegenerateAndShowEnergy();
        else if (CountdownText != null)
            CountdownText.Value = string.Create(
                CultureInfo.InvariantCulture,
                $"{(int)left.TotalMinutes:D2}:{left.Seconds:D2}"
            );
    }
}
