namespace Vantorix.Game;

/// <summary>A gun that fires a whole pattern at each <see cref="Shot"/>.</summary>
public abstract partial class SkarvelBaseShot : SkarvelComponent
{
    /// <summary>The template or the look of its bullets.</summary>
    public string _BulletTemplate = "";
    public int _BulletNum = 10;
    public float _BulletSpeed = 2;

    /// <summary>Other than 0 it replaces the bullets' own damage.</summary>
    public float damage;

    /// <summary>The last bullet taken, where bullets are whole objects.</summary>
    public SkarvelBullet? lastBullet;

    [Unbuilt("bullet patterns")]
    public void Shot() { }
}
