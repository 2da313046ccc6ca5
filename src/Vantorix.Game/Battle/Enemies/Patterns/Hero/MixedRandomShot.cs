namespace Vantorix.Game;

/// <summary>A random burst in which each bullet is of a random kind.</summary>
public class MixedRandomShot : RandomShot
{
    public string[] BulletTemplates = [];

    protected override string NextBulletTemplate =>
        BulletTemplates.Length > 0 ? BulletTemplates.GetRandomElement() : "";
}

/// <inheritdoc cref="FanLockOnShot"/>
public class MixedRandomLockOnShot : MixedRandomShot
{
    protected override bool IsLockOn => true;
}
