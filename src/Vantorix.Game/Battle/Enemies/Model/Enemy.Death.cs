namespace Vantorix.Game;

public partial class Enemy
{
    [Unbuilt("enemy deaths")]
    public virtual void CheckDie() { }

    [Unbuilt("enemy deaths")]
    public virtual void Die() { }

    /// <summary>Takes an ordinary enemy away.</summary>
    [Unbuilt("enemy deaths")]
    public virtual void Des() { }

    [Unbuilt("enemy deaths")]
    public virtual void BossDes() { }

    [Unbuilt("enemy deaths")]
    public virtual void ObjBossDes(bool disableOnly, float destroyDelay) { }
}
