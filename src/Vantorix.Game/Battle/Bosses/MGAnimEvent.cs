namespace Vantorix.Game;

/// <summary>Hears what a boss's clips say, and has its shots fired.</summary>
[Unbuilt("bosses")]
public partial class MGAnimEvent : Component
{
    public virtual void OnFireShot(SkarvelBaseShot shot) => shot.Shot();

    public virtual void OnFirePath(string path) => GetShot(path)?.Shot();

    public SkarvelBaseShot? GetShot(string path) => Transform.Find(path)?.GameObject.Get<SkarvelBaseShot>();
}
