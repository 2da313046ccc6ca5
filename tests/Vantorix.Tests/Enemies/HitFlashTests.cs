/*
 * Spawns the templates whose text names an enemy and checks their hit flash in two ways: it must
 * light up one frame after a hit, and the Look of an enemy must belong to that enemy. Both tests
 * draw on one lazy iterator, which creates a template, hands out its enemies and destroys it when
 * the next one is requested. The enemies are therefore usable just until the enumeration moves on.
 */
namespace Vantorix.Tests;

public class HitFlashTests : GameTest
{
    public HitFlashTests() => TestShip.CreateIdle(new Vector2(3, -20));

    static bool IsLit(Enemy enemy) =>
        enemy.GetAllInChildren<SpriteRenderer>().Exists(static picture => picture.Effects.Flash > 0);

    /// <summary>Returns the enemies of all templates, one template after another.</summary>
    static IEnumerable<(string Template, List<Enemy> Enemies)> SpawnAll()
    {
        foreach (string template in Assets.ListFiles("", ".xml"))
        {
            string text = Assets.ReadText(template + ".xml")!;
            // Filters by text, so that templates without enemies are not created at all.
            bool hasEnemies =
                text.Contains("<Enemy ", StringComparison.Ordinal)
                || text.Contains("\"Bosses/Common/Boss\"", StringComparison.Ordinal);
            if (!hasEnemies)
                continue;
            GameObject thing = Templates.Create(template, new Vector2(0, 3));
            World.RunFrame();
            // Inactive enemies are handed out too. The flash test skips them itself, while the
            // sprite test checks them.
            yield return (template, thing.GetAllInChildren<Enemy>(inactive: true));
            thing.Destroy();
            World.RunFrame();
        }
    }

    /// <summary>Many enemies do not flinch, so the flash is the only feedback for a hit.</summary>
    [Fact]
    public void Every_enemy_flashes_on_each_hit()
    {
        List<string> hit = [];
        List<string> dark = [];
        foreach ((string template, List<Enemy> enemies) in SpawnAll())
        {
            foreach (
                Enemy enemy in enemies.Where(static enemy =>
                    enemy is { IsBossOrPart: false, GameObject.IsActive: true }
                )
            )
            {
                hit.Add(template);
                // With this much health, three hits of 1 damage cannot destroy the enemy before
                // its flash is checked.
                enemy.SetFullHealth(1e6f);
                for (int time = 1; time <= 3; time++)
                {
                    enemy.TakeAreaDamage(1, DamageType.Laser);
                    World.RunFrame();
                    if (!IsLit(enemy))
                        dark.Add($"{template}:{enemy.Name}:{time}");
                    Run(0.3f);
                }
            }
        }
        // Without this line the test would also pass if no enemy had been found, because the list
        // of dark ones would be empty.
        Assert.Contains("Bosses/MiniTwins", hit);
        Assert.Empty(dark);
    }

    [Fact]
    public void No_enemy_uses_the_sprite_of_another_one_for_its_hit_flash() =>
        Assert.All(
            SpawnAll().SelectMany(static spawned => spawned.Enemies),
            static enemy => Assert.True(enemy.Look == null || enemy.Look.GetInParent<Enemy>() == enemy, enemy.Name)
        );
}
