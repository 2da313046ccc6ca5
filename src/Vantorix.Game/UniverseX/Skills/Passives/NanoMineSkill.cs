/*
 * Rolls a chance for each killed enemy and queues a mine at its position. Update sets off the
 * mines that are due, with a blast and a sound, and unsubscribing discards those still waiting.
 */
namespace Vantorix.Game;

/// <summary>
/// Enemies that die may leave a mine, which explodes at once. At the highest level, mines also set enemies on fire.
/// </summary>
sealed class NanoMineSkill() : PassiveSkill(UniverseXTypes.PassiveSkillId.NanoMine)
{
    const float Delay = 0.2f;

    /// <summary>
    /// The delay is the same for all mines, so the queue is ordered by explosion time and checking
    /// its front is enough.
    /// </summary>
    readonly Queue<(double ExplosionTime, Vector2 Position)> pendingMines = new();

    protected override void ApplyLevel() => ShowIcon();

    void OnEnemyKilled(Enemy enemy)
    {
        // The chance rises with the skill level, from 0.2 to 0.5.
        if (UniverseXRandom.RollChance(GetValueAtLevel(0.2f, 0.3f, 0.4f, 0.45f, 0.5f)))
            pendingMines.Enqueue((Time.Now + Delay, enemy.Transform.Position));
    }

    protected override void Update()
    {
        // A loop, because several mines can be due in the same frame.
        while (pendingMines.Count > 0 && pendingMines.Peek().ExplosionTime <= Time.Now)
        {
            Vector2 position = pendingMines.Dequeue().Position;
            CauseBlast(SkillLevel < MaxLevel ? "UniverseX/Blasts/Mine" : "UniverseX/Blasts/FireMine", position);
            SoundManager.Instance.PlayEffect(
                "explosion-tiny",
                volume: 0.8f,
                minGap: 0.05f,
                pitch: GameRandom.Range(0.9f, 1.1f),
                side: SoundManager.GetSide(position)
            );
        }
    }

    protected override void SubscribeToEvents() => Battlefield.EnemyKilled.Add(OnEnemyKilled);

    protected override void UnsubscribeFromEvents()
    {
        Battlefield.EnemyKilled.Remove(OnEnemyKilled);
        pendingMines.Clear();
    }
}
