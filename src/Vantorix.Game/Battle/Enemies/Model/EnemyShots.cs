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
    const int MinBurstBullets = 8;

    /// <summary>Loads the sprites of the enemy's bullets before it fires.</summary>
    public static void PreloadBullets(Enemy enemy) => EnemyVolley.Of(enemy.typeEnemy).Look.Preload();

    /// <param name="speed">Speed of the wave's bullets, which each kind of enemy scales by its own factor.</param>
    public static void Fire(Enemy enemy, float speed)
    {
        EnemyVolley volley = EnemyVolley.Of(enemy.typeEnemy);
        Send(volley, enemy, speed);
        if (volley.Times > 1)
            enemy.StartRoutine(Repeat(volley, enemy, speed));
    }

    static IEnumerator Repeat(EnemyVolley volley, Enemy enemy, float speed)
    {
        for (int shot = 1; shot < volley.Times; shot++)
        {
            yield return Wait.Seconds(volley.Gap);
            if (!enemy.shootingAllowed)
                yield break;
            Send(volley, enemy, speed);
        }
    }

    static void Send(EnemyVolley volley, Enemy enemy, float speed)
    {
        Vector2 muzzle = enemy.Transform.Position;
        float centerAngle = DownAngle;
        if (volley.Aims && TheShip.Transform is { } ship)
            centerAngle += EnemyMoves.FrontAngle(muzzle, ship.Position);
        for (int way = 0; way < volley.Ways; way++)
        {
            // Position in the volley, from -0.5 on the left to 0.5 on the right.
            float offset = volley.Ways == 1 ? 0 : way / (volley.Ways - 1f) - 0.5f;
            float angle = centerAngle + (volley.IsRound ? 360f * (way + 0.5f) / volley.Ways : offset * volley.Spread);
            Vector2 start = muzzle + new Vector2(offset * volley.Side, 0);
            PatternBullet bullet = PatternField.AddBullet(volley.Look, start, angle);
            ref Steering steering = ref PatternField.SteeringOf(bullet);
            steering.FireEnemy = enemy;
            ref Bullet b = ref PatternField.BulletOf(bullet);
            b.Acceleration = volley.Push;
            b.MaxSpeed = volley.Push > 0 ? speed * EnemyVolley.MaxSpeedFactor : 0;
            // A ring turns as a whole, while the bullets of other volleys bend towards each other.
            b.Turn = volley.IsRound ? volley.Bend : -2 * offset * volley.Bend;
            if (volley.Sway > 0)
            {
                float swaySpeed = offset < 0 ? -EnemyVolley.SwaySpeed : EnemyVolley.SwaySpeed;
                BulletSteering.Wave(swaySpeed, volley.Sway).Give(ref b, ref steering, angle);
            }
            PatternField.Launch(bullet, speed * volley.Pace, angle, null);
        }
        Sound(volley.Ways, muzzle);
    }

    /// <summary>
    /// Plays a soft sound at a limited rate: players should hear that something was fired, not each bullet.
    /// </summary>
    public static void Sound(int bullets, Vector2 position = default) =>
        SoundManager.Instance.PlaySoundFx(
            bullets < MinBurstBullets ? "enemy-shot" : "enemy-burst",
            0.7f,
            MinSoundInterval,
            side: SoundManager.PanOf(position)
        );
}
