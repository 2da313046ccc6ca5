namespace Vantorix.Game;

/// <summary>
/// The effect after the last kill of a battle: time slows down, the last enemy explodes larger, and the remaining
/// bullets turn into sparks that fly to the ship.
/// </summary>
public sealed class LastKillEffect : Component
{
    const string Owner = "the last kill";
    const float SlowMotionTimeScale = 0.3f;

    /// <summary>Duration of the slow motion in real time.</summary>
    const float SlowMotionSeconds = 0.8f;
    const float BlastSeconds = 3;
    const int MaxSparks = 120;

    static readonly BulletHandle[] BulletBuffer = new BulletHandle[2048];

    float elapsed;

    /// <summary>Position of the most recent enemy death.</summary>
    public static Vector2 LastDeathPosition { get; set; }

    /// <summary>Starts the effect. A boss has its own death scene, so only its bullets are cleared.</summary>
    public static void Play(bool isBoss)
    {
        TurnBulletsIntoSparks();
        if (isBoss)
            return;
        new GameObject("Last kill").Add<LastKillEffect>();
        GameObject blast = new("Last blast") { Transform = { Position = LastDeathPosition } };
        EffectParts.AddParticles(blast, "BossExplosion", playNow: true, "Effects");
        blast.Destroy(BlastSeconds);
        ScatterGold();
        SoundManager.Instance.PlayEffect("explosion-large");
        BattleCamera.Instance?.ShakeContainer(seconds: 0.6f, distance: 0.25f, swingsPerSecond: 16);
        GameSpeed.Request(Owner, SlowMotionTimeScale);
    }

    static void TurnBulletsIntoSparks()
    {
        const float FieldRadius = 8;
        int bullets = PatternField.FindInCircle(Vector2.Zero, FieldRadius, BulletBuffer);
        for (int i = 0; i < bullets; i++)
        {
            if (i < MaxSparks)
                SendSpark(BulletBuffer[i].Position, i);
            BulletBuffer[i].End();
        }
    }

    static void SendSpark(Vector2 from, int number)
    {
        const float MinFlightSeconds = 0.55f;
        // The sparks arrive in groups, one after another.
        const int Groups = 12;
        const float SecondsBetweenGroups = 0.04f;
        SpriteRenderer spark = CreateSprite("Spark", from, "effects/glow", 0.4f);
        spark.Additive = true;
        spark.Color = Color.FromHex("#FFD27A");
        int group = number % Groups;
        FlyToShip(spark.GameObject, from, MinFlightSeconds + group * SecondsBetweenGroups);
    }

    /// <summary>Lets gold coins burst out of the last enemy, hang for a moment, and fly to the ship.</summary>
    static void ScatterGold()
    {
        const int Coins = 26;
        const float MaxDistance = 2.6f;
        const float BurstSeconds = 0.5f;
        const float MinFlightSeconds = 0.5f;
        const float SecondsBetweenCoins = 0.045f;
        for (int i = 0; i < Coins; i++)
        {
            Vector2 direction = Angles.ToDirection(i * 360f / Coins + GameRandom.Range(-8f, 8f));
            Vector2 target = LastDeathPosition + direction * MaxDistance * GameRandom.Range(0.35f, 1f);
            GameObject coin = CreateSprite("Coin", LastDeathPosition, "icons/gold", 0.34f).GameObject;
            float flightSeconds = MinFlightSeconds + i * SecondsBetweenCoins;
            // Rises by an octave from the first coin to the last.
            float pitch = MathF.Pow(2, (float)i / Coins);
            coin.Transform.TweenPosition(target, BurstSeconds)
                .Ease(Ease.OutCubic)
                .OnComplete(() => FlyToShip(coin, target, flightSeconds, () => PlayCoinSound(pitch)));
        }
    }

    static void PlayCoinSound(float pitch) =>
        SoundManager.Instance.PlayEffect(Sounds.Coin, volume: 0.4f, minGap: 0.08f, pitch);

    static void FlyToShip(GameObject flyingObject, Vector2 from, float seconds, Action? onArrival = null)
    {
        void MoveTo(float progress) =>
            flyingObject.Transform.Position = Vector2.Lerp(from, GetShipPosition(defaultPosition: from), progress);

        void Arrive()
        {
            onArrival?.Invoke();
            flyingObject.Destroy();
        }

        Tween.Value(0, 1, seconds, MoveTo, flyingObject).Ease(Ease.InCubic).OnComplete(Arrive);
    }

    static SpriteRenderer CreateSprite(string name, Vector2 position, string sprite, float size)
    {
        GameObject flyingObject = new(name) { Transform = { Position = position, LocalScale = new Vector2(size) } };
        SpriteRenderer renderer = flyingObject.Add<SpriteRenderer>();
        renderer.Sprite = Sprite.Load(sprite);
        renderer.SortingLayer = "Pickups";
        return renderer;
    }

    static Vector2 GetShipPosition(Vector2 defaultPosition) =>
        PlayerShip.HasInstance ? PlayerShip.Instance.Transform.Position : defaultPosition;

    protected override void Update()
    {
        if (GameSpeed.Current > 0)
            elapsed += Time.UnscaledDelta;
        if (elapsed >= SlowMotionSeconds)
            GameObject.Destroy();
    }

    protected override void OnDestroy() => GameSpeed.Release(Owner);
}
