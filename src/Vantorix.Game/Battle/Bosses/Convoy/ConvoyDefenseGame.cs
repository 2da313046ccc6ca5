using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A boss's minigame. Freighters cross the field while the boss's fighters hunt them, and each side has a bar that
/// shrinks with its losses. If the fighters' bar is empty, the boss's phase ends. If the convoy's is, the player's ship
/// is destroyed.
/// </summary>
public class ConvoyDefenseGame : Component
{
    public static ConvoyDefenseGame? Instance;

    static ConvoyDefenseGame() => World.OnSceneEnd(static () => Instance = null);

    /// <summary>
    /// Fraction of the convoy's bar that each lost freighter costs. It is slightly more than a fifth, so that the fifth
    /// loss empties the bar in spite of rounding.
    /// </summary>
    public float ConvoyLossPerFreighter = 0.200001f;

    /// <summary>Fraction of the fighters' bar that each lost fighter costs.</summary>
    public float EnemyLossPerFighter = 0.020001f;
    public float FreighterHealth = 1000;
    public int ShipTargetPriority = 1;
    public int FreighterTargetPriority = 10;
    public string FreighterTemplate = "Bosses/Common/Freighter";

    /// <summary>
    /// Right end of the lowest lane. Freighters enter there, or at the same height on the left.
    /// </summary>
    public Transform LowestLaneStart = null!;
    public float LaneDistance = 2;
    public ProgressBar ConvoyBar = null!;
    public ProgressBar EnemyBar = null!;
    public float[] FreighterIntervalRange = [4, 6];
    public readonly ConvoyFreighter?[] FreightersByLane = new ConvoyFreighter?[3];
    public readonly List<ConvoyFreighter> Freighters = [];

    readonly List<int> freeLanes = [];

    /// <summary>Chance that the next freighter enters on the right.</summary>
    float rightSideChance = 0.5f;

    /// <summary>How much of the convoy's bar is left, from 0 to 1.</summary>
    public float ConvoyStrength
    {
        get;
        private set => ConvoyBar.Progress = field = Math.Clamp(value, 0, 1);
    }

    /// <summary>How much of the fighters' bar is left, from 0 to 1.</summary>
    public float EnemyStrength
    {
        get;
        private set => EnemyBar.Progress = field = Math.Clamp(value, 0, 1);
    }

    protected override void Wake() => Instance = this;

    protected override void OnEnable()
    {
        ConvoyStrength = EnemyStrength = 1;
        if (TheShip.Controller is { } ship)
            ship.GameObject.GetOrAdd<JetTarget>().Priority = ShipTargetPriority;
        StartRoutine(SendFreighters());
        FirstTimeHint.Show("KnowsConvoy", "boss_hint_convoy");
    }

    /// <summary>The remaining freighters speed away when the game is over.</summary>
    protected override void OnDisable() => Freighters.ForEach(static freighter => freighter.MoveSpeed *= 10);

    IEnumerator SendFreighters()
    {
        while (true)
        {
            // Every free lane gets a freighter before any lane gets its next one.
            if (freeLanes.Count == 0)
                FindFreeLanes();
            if (freeLanes.Count == 0)
            {
                yield return Wait.Seconds(0.2f);
                continue;
            }
            int lane = GameRandom.Pick(freeLanes);
            freeLanes.Remove(lane);
            SendFreighter(lane);
            yield return Wait.Seconds(FreighterIntervalRange.GetRandomFloatWithin());
        }
    }

    void FindFreeLanes()
    {
        for (int lane = 0; lane < FreightersByLane.Length; lane++)
        {
            if (FreightersByLane[lane] == null)
                freeLanes.Add(lane);
        }
    }

    public void SendFreighter(int lane)
    {
        Vector2 position = LowestLaneStart.Position + new Vector2(0, LaneDistance * lane);
        if (GameRandom.Range(0f, 1f) >= rightSideChance)
            position.X = -position.X;
        // The next freighter is more likely to come from the same side.
        rightSideChance = position.X > 0 ? (1 + rightSideChance) / 2 : rightSideChance / 2;
        ConvoyFreighter freighter = Pools.Spawn<ConvoyFreighter>(FreighterTemplate, position);
        freighter.GameObject.GetOrAdd<JetTarget>().Priority = FreighterTargetPriority;
        FreightersByLane[lane] = freighter;
        freighter.Lane = lane;
        Freighters.AddDistinct(freighter);
        freighter.Spawn(this, FreighterHealth);
    }

    internal void RemoveFreighter(ConvoyFreighter freighter)
    {
        Freighters.Remove(freighter);
        if (freighter.Lane >= 0 && FreightersByLane[freighter.Lane] == freighter)
            FreightersByLane[freighter.Lane] = null;
    }

    public void OnFreighterLost()
    {
        ConvoyStrength -= ConvoyLossPerFreighter;
        if (ConvoyStrength <= 0 && GameObject.IsActive)
            Lose();
    }

    public void OnFighterLost()
    {
        EnemyStrength -= EnemyLossPerFighter;
        WinIfEnemyIsBeaten();
    }

    public void ChangeEnemyStrength(float change)
    {
        if (!GameObject.IsActive)
            return;
        EnemyStrength += change;
        WinIfEnemyIsBeaten();
    }

    void WinIfEnemyIsBeaten()
    {
        if (EnemyStrength <= 0 && GameObject.IsActive)
            Win();
    }

    /// <summary>
    /// Destroys the player's ship. If it had a life to spare, the convoy gets enough of its bar back to lose one more
    /// freighter.
    /// </summary>
    void Lose()
    {
        TheShip.Player?.Die(false);
        if (TheShip.Player is { IsDead: false })
            ConvoyStrength = 2 * ConvoyLossPerFreighter;
    }

    void Win()
    {
        GameObject.SetActive(false);
        foreach (BossController boss in BossController.AllBosses.ToArray())
        {
            // The minigame is balanced for one player, so it must not take a whole phase's health from a boss that many
            // players share.
            if (boss.Get<PreDamagedBoss>() is { } sharedBoss)
                sharedBoss.StartNextPhase();
            else
                boss.KillCurrentPhaseParts(shouldKeepOneHp: false);
        }
    }

    /// <summary>Gives a lost convoy a little of its bar back.</summary>
    public void OnPlayerRevived()
    {
        if (ConvoyStrength <= 0)
            ConvoyStrength = 0.2f;
    }
}
