namespace Vantorix.Game;

/// <summary>The ordinary bullet of wave enemies: one of the field's, straight down.</summary>
static class EnemyShots
{
    const float Down = 180;

    public static PatternBullet Fire(Enemy by, Vector2 from, float speed)
    {
        PatternBullet bullet = PatternField.Take(BulletLooks.Find("orb@orange") ?? BulletLooks.List[0], from, Down);
        PatternField.SteeringOf(bullet).FireEnemy = by;
        PatternField.Launch(bullet, speed, Down, null);
        return bullet;
    }
}
