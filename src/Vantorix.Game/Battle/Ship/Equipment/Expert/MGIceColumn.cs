/*
 * Registers a template for the ice column and spawns it from the pool at a given x, with a sound.
 */
namespace Vantorix.Game;

/// <summary>A column of ice that freezes the enemies flying into it.</summary>
public sealed class MGIceColumn : MGInstantColumn
{
    const string Template = "IceColumn";

    public float frozenDur = 3;

    public static void Register() =>
        Templates.Register(Template, static root => Build<MGIceColumn>(root, "#A8F0FF", "Ship/IceColumn"));

    public static void Activate(float x)
    {
        Pools.Spawn<MGIceColumn>(Template, new Vector2(x, 0));
        SoundManager.instance.PlaySoundFx("frost");
    }

    /// <summary>
    /// Only freezes, without damage; an enemy whose eFly is null is skipped.
    /// </summary>
    protected override void OnHitEnemy(Enemy enemy) => enemy.eFly?.BeFrozen(frozenDur);
}
