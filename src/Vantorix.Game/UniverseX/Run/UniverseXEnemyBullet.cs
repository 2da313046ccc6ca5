namespace Vantorix.Game;

/// <summary>
/// Enemy bullet of the roguelite mode. It flies straight down, follows the ship for the first second, or splits into
/// three.
/// </summary>
public sealed class UniverseXEnemyBullet : Component, IEnemyProjectile
{
    public enum EnemyAttackPattern
    {
        Normal,
        Chase,
        Spread,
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

    public EnemyAttackPattern AttackPattern;
    public Enemy? Shooter;

    float speed;
    float flightSeconds;

    public Enemy? Source => Shooter;
    public Transform OwnTransform => Transform;

    protected override void OnSpawned()
    {
        Shooter = null;
        speed = UniverseXManager.Instance.CurrentWaves.BulletSpeed;
        flightSeconds = 0;
    }

    public void Despawn() => Pools.Despawn(GameObject);

    public void DoNothing() { }

    protected override void Update()
    {
        Vector2 position = Transform.Position;
        float maxY = PlayerState.HalfCameraHeight + 1;
        if (Math.Abs(position.Y) >= maxY || Math.Abs(position.X) >= MaxX)
        {
            Despawn();
            return;
        }
        bool isInFirstSecond = flightSeconds < PatternSeconds;
        flightSeconds += Time.Delta;
        if (AttackPattern == EnemyAttackPattern.Chase && isInFirstSecond && PlayerShip.HasInstance)
            Transform.Rotation = TargetDetection.AngleTo(position, PlayerShip.Instance.Transform.Position) + 180;
        else if (AttackPattern == EnemyAttackPattern.Spread && isInFirstSecond && flightSeconds >= PatternSeconds)
        {
            Split();
            return;
        }
        Transform.Position = position - Transform.Up * (speed * Time.Delta);
    }

    void Split()
    {
        for (int i = -1; i <= 1; i++)
            Pools.Spawn<UniverseXEnemyBullet>(Templates[0], Transform.Position, i * SplitAngle).Shooter = Shooter;
        Despawn();
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.Tag is "Player" or "shield")
            Despawn();
    }
}
