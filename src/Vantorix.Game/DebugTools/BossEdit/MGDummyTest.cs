using System.Collections;
using System.Globalization;

namespace Vantorix.Game;

/// <summary>Measures what each ship does to the boss that is there: how long its first part lasts, and the damage a second.</summary>
public sealed class MGDummyTest : Component
{
    const int Ships = 10;
    const float Pause = 0.1f;

    public Text txtResults = null!, txtDps = null!;
    public MGBossController? mgBoss;

    readonly float[] results = new float[Ships], resultsDps = new float[Ships];
    float startTime, dps, dpsStartTime;
    int curShip;
    bool inited, finishedAll;

    static float Now => (float)Time.Now;

    MGBaseModule? Target => mgBoss.IsAlive() ? mgBoss.childModules.FirstOrDefault() : null;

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
        if (mgBoss == null || Target is not { } target)
            return;
        if (!inited)
        {
            inited = true;
            mgBoss.canDie = target.canDie = false;
            target.onRefillHp.Add(OnFinishTest);
        }
        MGDebugHotkey.instance?.OnPlayerColSet(false);
        Array.Clear(results);
        Array.Clear(resultsDps);
        mgBoss.SetHPMult(MGDebugHotkey.instance?.hpMult ?? 1);
        TestAt(index);
    }

    public void TestAt(int index)
    {
        curShip = index;
        Player.Instance.ChangePlayer(index);
        startTime = Now;
        mgBoss!.hp = mgBoss.maxHp;
        Target!.hp = Target.maxHp;
        StartDps();
    }

    void StartDps()
    {
        Target!.damageTaken = dps = 0;
        dpsStartTime = Now;
    }

    protected override void Update()
    {
        if (finishedAll || Target is not { } target || Now <= dpsStartTime)
            return;
        dps = target.damageTaken / (Now - dpsStartTime);
        txtDps.Value = string.Create(CultureInfo.InvariantCulture, $"DPS: {dps:0.0}");
    }

    public void OnFinishTest()
    {
        if (finishedAll)
            return;
        (results[curShip], resultsDps[curShip]) = (Now - startTime, dps);
        txtResults.Value = string.Concat(Enumerable.Range(0, Ships).Select(i => string.Create(CultureInfo.InvariantCulture, $"Ship {i + 1}: Time {results[i]:0}, DPS: {resultsDps[i]:0.0}\n")));
        if (curShip > 8)
            FinishAll();
        else
            TestNext();
    }

    public void TestNext() => TestAt(curShip + 1);

    void FinishAll()
    {
        finishedAll = true;
        if (mgBoss == null || Target is not { } target)
            return;
        mgBoss.canDie = target.canDie = true;
        target.hp = 0;
        target.CheckDie();
    }
}
