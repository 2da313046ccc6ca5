namespace Vantorix.Game;

/// <summary>
/// Enemies that die may leave a mine, which explodes immediately. At the highest level, mines also set enemies on fire.
/// </summary>
sealed class NanoMineSkill() : PassiveSkill(CONSTANTS.PASSIVE_SKILL.NANO_MINE)
{
    const float Delay = 0.2f;

    readonly Queue<(double At, Vector2 Place)> pendingMines = new();

    protected override void OnLevel() => Show();

    void OnEnemyDie(Transform transform, Enemy enemy)
    {
        if (Utilities.PercentRandom(ByLevel(0.2f, 0.3f, 0.4f, 0.45f, 0.5f)))
            pendingMines.Enqueue((Time.Now + Delay, transform.Position));
    }

    protected override void Update()
    {
        while (pendingMines.Count > 0 && pendingMines.Peek().At <= Time.Now)
        {
            Vector2 at = pendingMines.Dequeue().Place;
            Blast(SkillLevel < MAX_LEVEL ? "UniverseX/Blasts/Mine" : "UniverseX/Blasts/FireMine", at);
            SoundManager.Instance.PlaySoundFx(
                "explosion-tiny",
                0.8f,
                0.05f,
                Rng.Range(0.9f, 1.1f),
                SoundManager.PanOf(at)
            );
        }
    }

    protected override void Follow() => UniverseXImpact._OnEnemyDie += OnEnemyDie;

    protected override void Unfollow()
    {
        UniverseXImpact._OnEnemyDie -= OnEnemyDie;
        pendingMines.Clear();
    }
}
