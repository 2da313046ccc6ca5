namespace Vantorix.Game;

/// <summary>A random burst in which each bullet is of a random kind.</summary>
public class NRandomShot : SkarvelRandomShot
{
    public string[] listBullet = [];

    protected override string BulletTemplate => listBullet.Length > 0 ? listBullet.GetRandomElement() : "";
}

/// <inheritdoc cref="SkarvelNwayLockOnShot"/>
public class NRandomLockOnShot : NRandomShot
{
    protected override bool LocksOn => true;
}
