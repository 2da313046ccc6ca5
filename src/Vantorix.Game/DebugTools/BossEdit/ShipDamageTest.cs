using System.Collections;
using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Measures the damage of the first ten ships against the boss in the scene: damage per second, and the time needed to
/// destroy all of its parts.
/// </summary>
public sealed class ShipDamageTest : Component
{
    /// <summary>Ships that are merged from others in a battle are not tested.</summary>
    const int LastTestedShip = PlayerHangar.LastUnmergedShip;
    const float PauseSeconds = 0.1f;

    public Text ResultsText = null!;
    public Text DamagePerSecondText = null!;
    public BossController? Boss;

    readonly ShipTable<float> secondsByShip = new(LastTestedShip);
    readonly ShipTable<float> damagePerSecondByShip = new(LastTestedShip);
    float startTime;
    float damagePerSecond;
    int currentShip;

    static float Now => (float)Time.Now;

    /// <summary>The boss's current parts. Later phases never start during the test.</summary>
    IEnumerable<BossPart> Targets =>
        Boss.Exists() ? Boss.ChildParts.Where(static part => part.Exists() && part.GameObject.IsActive) : [];

    /// <summary>Waits for the boss of the battle, then tests the ships from the given one on.</summary>
    public static IEnumerator StartWhenBossAppears(int firstShip)
    {
        yield return Wait.Until(static () => GameObject.FindFirst<BossController>() is { ChildParts.Count: > 0 });
        yield return Wait.Seconds(PauseSeconds);
        ShipDamageTest test = Templates.Create("Battle/ShipDamageTest").Get<ShipDamageTest>()!;
        yield return Wait.Seconds(PauseSeconds);
        test.TestFrom(firstShip);
    }

    void TestFrom(int firstShip)
    {
        Boss ??= GameObject.FindFirst<BossController>();
        if (Boss == null)
            return;
        DevPanel.Instance?.Ship.SetHittable(false);
        secondsByShip.Clear();
        damagePerSecondByShip.Clear();
        Boss.SetPartHealthFactor(DevPanel.Instance?.Boss.HealthFactor ?? 1);
        // Endurance depends on earlier damage, so each ship's result would depend on the ships before it.
        Boss.Endurance = null;
        Boss.CanDie = false;
        TestShip(firstShip);
    }

    void TestShip(int ship)
    {
        currentShip = ship;
        PlayerShip.Instance.ChangeShip(ship);
        startTime = Now;
        foreach (BossPart part in Boss!.ChildParts)
            part.DamageTaken = 0;
    }

    /// <summary>Ends a ship's test when its damage equals the total health of all parts.</summary>
    protected override void Update()
    {
        if (!Boss.Exists() || Now <= startTime)
            return;
        // Keep the phase from ending and the parts from dying.
        Boss.RemoveTimeLimits();
        float damage = 0;
        float totalHealth = 0;
        foreach (BossPart part in Targets)
        {
            part.CanDie = false;
            damage += part.DamageTaken;
            totalHealth += part.MaxHealth;
            part.Health = part.MaxHealth;
        }
        damagePerSecond = damage / (Now - startTime);
        DamagePerSecondText.Value = string.Create(CultureInfo.InvariantCulture, $"DPS: {damagePerSecond:0.0}");
        if (totalHealth > 0 && damage >= totalHealth)
            FinishShip();
    }

    /// <summary>Shows the results, and goes on with the next ship.</summary>
    void FinishShip()
    {
        secondsByShip[currentShip] = Now - startTime;
        damagePerSecondByShip[currentShip] = damagePerSecond;
        ResultsText.Value = string.Concat(Enumerable.Range(1, LastTestedShip).Select(FormatResult));
        if (currentShip >= LastTestedShip)
            EndTest();
        else
            TestShip(currentShip + 1);
    }

    string FormatResult(int ship) =>
        string.Create(
            CultureInfo.InvariantCulture,
            $"Ship {ship}: Time {secondsByShip[ship]:0}, DPS: {damagePerSecondByShip[ship]:0.0}\n"
        );

    void EndTest()
    {
        Enabled = false;
        foreach (BossPart part in Targets)
            part.CanDie = true;
        Boss!.KillWithoutAnimation();
    }
}
