using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Regenerates play energy, one point per interval, even while the game is closed. Menu screens that show the energy
/// have this component.
/// </summary>
public sealed class EnergyTimeManager : Component
{
    internal const string TimeKey = "EnergyTimeline3";

    static EnergyTimeManager? live;

    public static EnergyTimeManager? instance => live.IsAlive() ? live : null;

    /// <summary>The countdown to the next point, hidden while the energy is full.</summary>
    public GameObject? timeCount;
    public Text? txtTimeCountDown;
    public Text? txtCurrentEnergy;
    public Image? imgProcessEnergyTime;

    DateTime nextPoint;

    static TimeSpan Interval => TimeSpan.FromSeconds(Math.Max(1, ItemManager.time_countdowm_energy));

    static bool IsFull => ItemManager.GetPVPEnergy() >= GameNumbers.MAX_ENERGY_TIME;

    /// <summary>
    /// Adds the points that are due, and returns whether there is enough energy. Screens without this component, such
    /// as the result of a battle, depend on this.
    /// </summary>
    public static bool CheckEnoughEnergy(int value)
    {
        if (ItemManager.GetPVPEnergy() < value)
            GrantDueEnergy();
        return ItemManager.GetPVPEnergy() >= value;
    }

    protected override void Wake() => live = this;

    protected override void Start() => CountEnergyTime();

    public void CountEnergyTime()
    {
        nextPoint = GrantDueEnergy() + Interval;
        UpdateText();
    }

    /// <summary>
    /// Adds the points that are due. Returns the start of the current interval, so that the time already waited counts
    /// towards the next point.
    /// </summary>
    static DateTime GrantDueEnergy()
    {
        DateTime now = TrustedTime.Instance.Now;
        DateTime intervalStart = ItemManager.ReadTimestamp(TimeKey, now);
        if (IsFull)
            return intervalStart;
        long points = Math.Max(0, (now - intervalStart).Ticks / Interval.Ticks);
        if (points > 0)
            ItemManager.AddPVPEnergy((int)Math.Min(points, GameNumbers.MAX_ENERGY_TIME - ItemManager.GetPVPEnergy()));
        intervalStart = intervalStart > now ? now : intervalStart + points * Interval;
        ItemManager.WriteTimestamp(TimeKey, intervalStart);
        return intervalStart;
    }

    /// <summary>Starts the countdown to the next point. Called when the energy is no longer full.</summary>
    public static void StartInterval() => ItemManager.WriteTimestamp(TimeKey, TrustedTime.Instance.Now);

    public void UpdateText()
    {
        int energy = ItemManager.GetPVPEnergy();
        if (txtCurrentEnergy != null)
            txtCurrentEnergy.Value = energy.ToString(CultureInfo.InvariantCulture);
        if (imgProcessEnergyTime != null)
            imgProcessEnergyTime.Fill = Math.Min(1, (float)energy / GameNumbers.MAX_ENERGY_TIME);
    }

    protected override void Update()
    {
        bool isCounting = !IsFull;
        if (timeCount != null && timeCount.ActiveSelf != isCounting)
        {
            timeCount.SetActive(isCounting);
            if (isCounting)
                CountEnergyTime();
        }
        if (!isCounting)
            return;
        TimeSpan left = nextPoint - TrustedTime.Instance.Now;
        if (left <= TimeSpan.Zero)
            CountEnergyTime();
        else if (txtTimeCountDown != null)
            txtTimeCountDown.Value = string.Create(
                CultureInfo.InvariantCulture,
                $"{(int)left.TotalMinutes:D2}:{left.Seconds:D2}"
            );
    }
}
