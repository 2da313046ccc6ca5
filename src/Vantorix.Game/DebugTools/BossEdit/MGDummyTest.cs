using System.Collections;
using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Measures the damage of each ship against the boss in the scene: damage per second, and the time needed to destroy
/// all of its parts.
/// </summary>
public sealed class MGDummyTest : Component
{
    const int ShipCount = 10;
    const float Pause = 0.1f;

    public Text txtResults = null!;
    public Text txtDps = null!;
    public MGBossController? mgBoss;

    readonly float[] results = new float[ShipCount];
    readonly float[] resultsDps = new float[ShipCount];
    float startTime;
    float dps;
    int curShip;
    bool finishedAll;

    static float Now => (float)Time.Now;

    /// <summary>The boss's current parts. Later phases never start during the test.</summary>
    IEnumerable<MGBaseModule> Targets =>
        mgBoss.IsAlive() ? mgBoss.childModules.Where(static part => part.IsAlive() && part.GameObject.Active) : [];

    /// <summary>Waits for the boss of the battle and starts the test with the given ship.</summary>
    public static IEnumerator Begin(int ship)
    {
        yield return Wait.Until(static () => GameObject.FindFirst<MGBossController>() is { childModules.Count: > 0 });
        yield return Wait.Seconds(Pause);
        MGDummyTest test = Templates.Create("MG/DummyTest").Get<MGDummyTest>()!;
        yield return Wait.Seconds(Pause);
        test.StartTest(ship);
    }

    public void StartTest(int index)
    {
        mgBoss ??= GameObject.FindFirst<MGBossController>();
        if (mgBoss == null)
            return;
        MGDebugHotkey.instance?.OnPlayerColSet(false);
        Array.Clear(results);
        Array.Clear(resultsDps);
        mgBoss.SetHPMult(MGDebugHotkey.instance?.hpMult ?? 1);
        // Endurance depends on earlier damage, so each ship's result would depend on the ships before it.
        mgBoss.endurance = null;
        mgBoss.canDie = false;
        TestAt(index);
    }

    public void TestAt(int index)
    {
        curShip = index;
        Player.Instance.ChangePlayer(index);
        startTime = Now;
        foreach (MGBaseModule part in mgBoss!.childModules)
            part.damageTaken = 0;
    }

    /// <summary>Ends a ship's test when its damage equals the total health of all parts.</summary>
    protected override void Update()
    {
        if (finishedAll || !mgBoss.IsAlive() || Now <= startTime)
            return;
        mgBoss.curPhaseDur = -1;
        float damage = 0;
        float totalHealth = 0;
        foreach (MGBaseModule part in Targets)
        {
            part.canDie = false;
            damage += part.damageTaken;
            totalHealth += part.maxHp;
            part.hp = part.maxHp;
        }
        dps = damage / (Now - startTime);
        txtDps.Value = string.Create(CultureInfo.InvariantCulture, $"DPS: {dps:0.0}");
        if (totalHealth > 0 && damage >= totalHealth)
            OnFinishTest();
    }

    public void OnFinishTest()
    {
        results[curShip] = Now - startTime;
        resultsDps[curShip] = dps;
        txtResults.Value = string.Concat(Enumerable.Range(0, ShipCount).Select(ResultLine));
        if (curShip >= ShipCount - 1)
            FinishAll();
        else
            TestNext();
    }

    string ResultLine(int ship) =>
        string.Create(
            CultureInfo.InvariantCulture,
            $"Ship {ship + 1}: Time {results[ship]:0}, DPS: {resultsDps[ship]:0.0}\n"
        );

    public void TestNext() => TestAt(curShip + 1);

    void FinishAll()
    {
        finishedAll = true;
        foreach (MGBaseModule part in Targets)
            part.canDie = true;
        mgBoss!.ForceKill();
    }
}
