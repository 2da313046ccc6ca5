using System.Text.Json.Nodes;

namespace Vantorix.Tests;

public class BossEditTests
{
    /// <summary>
    /// A part that gains health takes it from the other parts in proportion to theirs. Locked parts keep their share.
    /// </summary>
    [Fact]
    public void Health_shares_of_boss_parts_always_add_up_to_the_whole()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        TinyBoss tiny = new(
            [3],
            boss =>
            {
                (float, int)[] shares = [(0.5f, 0), (0.3f, 1), (0.2f, 2)];
                foreach ((float share, int part) in shares)
                    boss.phaseObjects[0][part].parentHealthShare = share;
            }
        );
        MGBossEdit_BossInfo editor = MGBossEdit_BossInfo.Show(tiny.Boss);
        editor.moduleInfos[0].SetHP(0.6f);
        Assert.Equal([0.6f, 0.24f, 0.16f], Shares());
        Assert.Equal(tiny.Boss.maxHp * 0.24f, tiny.Part(0, 1).maxHp, 2);

        editor.moduleInfos[2].OnToggleLock(true);
        editor.moduleInfos[0].SetHP(0.4f);
        Assert.Equal([0.4f, 0.44f, 0.16f], Shares());
        editor.moduleInfos[1].OnToggleLock(true);
        editor.moduleInfos[0].SetHP(0.9f);
        JsonObject config = JsonNode.Parse(editor.GetConfig())!.AsObject();
        Assert.Equal(["hp", "anim", "bullet", "modules"], config.Select(static m => m.Key));
        Assert.Equal(0.44f, (float)config["modules"]!["Boss/P0-1"]!["hp"]!, 3);

        float[] Shares() => [.. tiny.Boss.childModules.Select(static m => MathF.Round(m.parentHealthShare, 3))];
    }
}
