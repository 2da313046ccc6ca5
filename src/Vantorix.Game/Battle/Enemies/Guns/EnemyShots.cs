using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The ordinary shots of wave enemies. Each kind has its own, defined in data/Patterns/Volleys.txt, so that players can
/// tell which enemy fires.
/// </summary>
static class EnemyShots
{
    const float DownAngle = 180;
    const float MinSoundInterval = 0.12f;

    /// <summary>A volley with at least this many bullets has the sound of a burst.</summary>
    const int MinBurstBullets = 8;

    /// <summary>Loads the sprites of the enemy's bullets before it fires.</summary>
    public static void PreloadBullets(Enemy enemy) => EnemyVolley.Get(enemy.Kind).Look.Preload();

    /// <param name="speed">Speed of the wave's bullets, which each kind of enemy scales by its own factor.</param>
    public static void Fire(Enemy enemy, float speed)
    {
        EnemyVolley volley = EnemyVolley.Get(enemy.Kind);
        FireOnce(volley, enemy, speed);
        if (volley.ShotCount > 1)
            enemy.StartRoutine(FireRepeatedly(volley, enemy, speed));
    }

    static IEnumerator FireRepeatedly(EnemyVolley volley, Enemy enemy, float speed)
    {
        for (int shot = 1; shot < volley.ShotCount; shot++)
        {
            yield return Wait.Seconds(volley.SecondsBetweenShots);
            if (!enemy.Fire.CanFire)
                yield break;
            FireOnce(volley, enemy, speed);
        }
    }

    static void FireOnce(EnemyVolley volley, Enemy enemy, float speed)
    {
        Vector2 muzzle = enemy.Transform.Position;
        float centerAngle = DownAngle;
        if (volley.IsAimed && TheShip.Transform is { } ship)
            centerAngle += EnemyMoves.GetFacingAngle(muzzle, ship.Position);
        for (int i = 0; i < volley.BulletCount; i++)
        {
            // The place of the bullet in the volley, from -0.5 on the left to 0.5 on the right.
            float place = volley.BulletCount == 1 ? 0 : i / (volley.BulletCount - 1f) - 0.5f;
            float angleInVolley = volley.IsRound
                ? 360f * (i + 0.5f) / volley.BulletCount
                : place * volley.SpreadDegrees;
            Vector2 start = muzzle + new Vector2(place * volley.StartSpacing, 0);
            FireBullet(volley, enemy, speed, start, centerAngle + angleInVolley, place);
        }
        PlaySound(volley.BulletCount, muzzle);
    }

    /// <param name="place">
    /// Place of the bullet in the volley, from -0.5 on the left to 0.5 on the right. It decides how the bullet turns or
    /// sways.
    /// </param>
    static void FireBullet(EnemyVolley volley, Enemy enemy, float speed, Vector2 start, float angle, float place)
    {
        BulletHandle handle = PatternField.AddBullet(volley.Look, start, angle);
        ref SteeringState steering = ref PatternField.GetSteering(handle);
        steering.FiringEnemy = enemy;
        ref Bullet bullet = ref PatternField.GetBullet(handle);
        bullet.Acceleration = volley.Acceleration;
        bullet.MaxSpeed = volley.Acceleration > 0 ? speed * EnemyVolley.MaxSpeedFactor : 0;
        // A ring turns as a whole, while the bullets of other volleys bend towards each other.
        bullet.TurnSpeed = volley.IsRound ? volley.TurnSpeed : -2 * place * volley.TurnSpeed;
        if (volley.SwayDegrees > 0)
        {
            float swaySpeed = place < 0 ? -EnemyVolley.SwaySpeed : EnemyVolley.SwaySpeed;
            BulletSteering.CreateSwaying(swaySpeed, volley.SwayDegrees).WriteTo(ref bullet, ref steering, angle);
        }
        PatternField.Launch(handle, speed * volley.SpeedFactor, angle, null);
    }

    /// <summary>
    /// Plays a soft sound, and not for every shot. Players should hear that something was fired, but not each bullet.
    /// </summary>
    public static void PlaySound(int bullets, Vector2 position = default) =>
        SoundManager.Instance.PlayEffect(
            bullets < MinBurstBullets ? "enemy-shot" : "enemy-burst",
            volume: 0.7f,
            MinSoundInterval,
            side: SoundManager.GetSide(position)
        );
}
