namespace Vantorix.Tests;

public class HitFlashTests : GameTest
{
    public HitFlashTests() => TestShip.CreateIdle(new Vector2(3, -20));

    static bool IsLit(Enemy enemy) =>
        enemy.GetAllInChildren<SpriteRenderer>().Exists(static picture => picture.Effects.Flash > 0);

    /// <summary>Many enemies do not flinch, so the flash is the only feedback for a hit.</summary>
    [Fact]
    public void Every_enemy_flashes_on_each_hit()
    {
        string[] templates =
        [
            .. Assets
                .ListFiles("", ".xml")
                .Where(static path => Assets.ReadText(path + ".xml")!.Contains("<Enemy ", StringComparison.Ordinal)),
        ];
        Assert.Contains("Bosses/MiniTwins", templates);
        List<string> dark = [];
        foreach (string template in templates)
        {
            GameObject thing = Templates.Create(template, new Vector2(0, 3));
            World.RunFrame();
            foreach (Enemy enemy in thing.GetAllInChildren<Enemy>().Where(static enemy => !enemy.IsBossOrPart))
            {
                enemy.SetFullHealth(1e6f);
                for (int hit = 1; hit <= 3; hit++)
                {
                    enemy.TakeAreaDamage(1, DamageType.Laser);
                    World.RunFrame();
                    if (!IsLit(enemy))
                        dark.Add($"{template}:{enemy.Name}:{hit}");
                    Run(0.3f);
                }
            }
            thing.Destroy();
            World.RunFrame();
        }
        Assert.Empty(dark);
    }

    [Fact]
    public void No_enemy_uses_the_sprite_of_another_one_for_its_hit_flash()
    {
        List<string> wrong = [];
        foreach (
            string template in Assets
                .ListFiles("", ".xml")
                .Where(static path =>
                    Assets.ReadText(path + ".xml")! is var text
                    && (
                        text.Contains("<Enemy ", StringComparison.Ordinal)
                        || text.Contains("\"Bosses/Common/Boss\"", StringComparison.Ordinal)
                    )
                )
        )
        {
            GameObject thing = Templates.Create(template, new Vector2(0, 3));
            World.RunFrame();
            wrong.AddRange(
                thing
                    .GetAllInChildren<Enemy>(inactive: true)
                    .Where(static enemy => enemy.Look is { } look && look.GetInParent<Enemy>() != enemy)
                    .Select(enemy => $"{template}:{enemy.Name}")
            );
            thing.Destroy();
            World.RunFrame();
        }
        Assert.Empty(wrong);
    }
}
