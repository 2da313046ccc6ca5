namespace Vantorix.Game;

/// <summary>
/// Enemy bullet of the roguelite mode. It flies straight down, follows the ship for the first second, or splits into
/// three.
/// </summary>
public sealed class UniverseXEnemyBullet : Component, IDealDamageable
{
    public enum EnemyAttackPattern
    {
        NORMAL,
        CHASE,
        SPREAD,
    }

    /// <summary>In the order of <see cref="EnemyAttackPattern"/>.</summary>
    public static readonly string[] Templates =
    [
        "UniverseX/Shots/EnemyNormal",
        "UniverseX/Shots/EnemyChase",
        "UniverseX/Shots/EnemySpread",
    ];

    const float PatternSeconds = 1;
    const float SplitAngle = 45;
    const float MaxX = 5;

    public EnemyAttackPattern atkPattern;
    public Enemy? fireEnemy;

    float speed;
    float passed;

    public Enemy? Source => fireEnemy;
    public Transform mTransform => Transform;

    protected override void OnSpawned()
    {
        fireEnemy = null;
        speed = UniverseXManager.Instance.CurLevelPathSO.BulletSpeed;
        passed = 0;
    }

    public void Despawn() => Pools.Despawn(GameObject);

    public void Des() { }

    protected override void Update()
    {
        Vector2 position = Transform.Position;
        float maxY = ItemManager.sizeYCamera + 1;
        if (Math.Abs(position.Y) >= maxY || Math.Abs(position.X) >= MaxX)
        {
            Despawn();
            return;
        }
        bool isInFirstSecond = passed < PatternSeconds;
        passed += Time.Delta;
        if (atkPattern == EnemyAttackPattern.CHASE && isInFirstSecond && Player.instanceExists)
            Transform.Rotation = TargetDetection.AngleTo(position, Player.Instance.Transform.Position) + 180;
        else if (atkPattern == EnemyAttackPattern.SPREAD && isInFirstSecond && passed >= PatternSeconds)
        {
            Split();
            return;
        }
        Transform.Position = position - Transform.Up * (speed * Time.Delta);
    }

    void Split()
    {
        for (int i = -1; i <= 1; i++)
            Pools.Spawn<UniverseXEnemyBullet>(Templates[0], Transform.Position, i * SplitAngle).fireEnemy = fireEnemy;
        Despawn();
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.Tag is "Player" or "shield")
            Despawn();
    }
}
