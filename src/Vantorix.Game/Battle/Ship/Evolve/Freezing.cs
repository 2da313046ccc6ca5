namespace Vantorix.Game;

/// <summary>Makes a bullet freeze the enemies that it hits.</summary>
static class Freezing
{
    public static void AddTo(PlayerBullet? bullet, float seconds)
    {
        if (bullet == null)
            return;
        bullet.FreezeSeconds = seconds;
        bullet.ShouldNotFreezeNearBottom = true;
    }
}
