/*
 * Registers the ice column's template and spawns it at a given x, while the base class runs its
 * lifetime and reports contacts.
 */
namespace Vantorix.Game;

/// <summary>A column of ice that freezes the enemies flying into it.</summary>
public sealed class IceColumn : BeamColumn
{
    const string Template = "IceColumn";

    public float FreezeSeconds = 3;

    public static void Register() =>
        Templates.Register(Template, static root => Build<IceColumn>(root, "#A8F0FF", "Ship/IceColumn"));

    public static void Activate(float x)
    {
        Pools.Spawn<IceColumn>(Template, new Vector2(x, 0));
        SoundManager.Instance.PlayEffect("frost");
    }

    /// <summary>
    /// Deals no damage; an enemy without Flight is left unaffected.
    /// </summary>
    protected override void OnHitEnemy(Enemy enemy) => enemy.Flight?.Freeze(FreezeSeconds);
}
