namespace Vantorix.Tests;

public class GrubTests : GameTest
{
    /// <summary>The wave waits for the enemy that a grub turns into. A fast player never meets that enemy.</summary>
    [Theory]
    [InlineData(true, 0)]
    [InlineData(false, 1)]
    public void Grub_grows_up_unless_it_is_shot_in_time(bool isShot, int grown)
    {
        TestShip.CreateIdle().State.CanDie = false;
        Enemy grub = Pools.Spawn<Enemy>("Enemies/Grub", new Vector2(0, 2));
        grub.SetFullHealth(100);
        Run(5);
        if (isShot)
            grub.Kill();
        Run(9);
        Assert.Equal(
            (grown, grown, 0),
            (Pools.CountInUse("Enemies/Grown"), WaveTracker.Count, Pools.CountInUse("Enemies/Grub"))
        );
        Assert.All(Battlefield.Enemies, static enemy => Assert.Equal(250, enemy.Health));
    }
}
