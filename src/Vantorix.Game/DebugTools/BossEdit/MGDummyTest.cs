using System.Collections;
using System.Globalization;

namespace Vantorix.Game;

/// <summary>Measures what each ship does to the boss that is there: how long its parts would last, and the damage a second.</summary>
public sealed class MGDummyTest : Component
{
    const int Ships = 10;
    const float Pause = 0.1f;

    public Text txtResults = null!, txtDps = null!;
    public MGBossController? mgBoss;

    readonly float[] results = new float[Ships], resultsDps = new float[Ships];
    float startTime, dps;
    int curShip;
    bool finishedAll;

    static float Now => (float)Time.Now;

    /// <summary>What the boss fights with now. Later phases never come.</summary>
    IEnumerable<MGBaseModule> Targets => mgBoss.IsAlive() ? mgBoss.childModules.Where(static part => part.IsAlive() && part.GameObject.Active) : [];

    /// <summary>Waits for the battle's boss and begins with that ship.</summary>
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
        // It would judge each ship by those before it.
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

    /// <summary>A ship is through when it has dealt as much as all parts together can bear.</summary>
    protected override void Update()
    {
        if (finishedAll || !mgBoss.IsAlive() || Now <= startTime)
            return;
        mgBoss.curPhaseDur = -1;
        float dealt = 0, borne = 0;
        foreach (MGBaseModule part in Targets)
        {
            part.canDie = false;
            (dealt, borne, part.hp) = (dealt + part.damageTaken, borne + part.maxHp, part.maxHp);
        }
        dps = dealt / (Now - startTime);
        txtDps.Value = string.Create(CultureInfo.InvariantCulture, $"DPS: {dps:0.0}");
        if (borne > 0 && dealt >= borne)
            OnFinishTest();
    }

    public void OnFinishTest()
    {
        (results[curShip], resultsDps[curShip]) = (Now - startTime, dps);
        txtResults.Value = string.Concat(Enumerable.Range(0, Ships).Select(i => string.Create(CultureInfo.InvariantCulture, $"Ship {i + 1}: Time {results[i]:0}, DPS: {resultsDps[i]:0.0}\n")));
        if (curShip >= Ships - 1)
            FinishAll();
        else
            TestNext();
    }

    public void TestNext() => TestAt(curShip + 1);

    void FinishAll()
    {
        finishedAll = true;
        foreach (MGBaseModule part in Targets)
            part.canDie = true;
        mgBoss!.ForceKill();
    }
}
