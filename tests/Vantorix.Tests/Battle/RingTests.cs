/*
 * Checks formations whose enemies change places while they fly. Each test sends a wave described
 * by a short text, notes the positions, lets time pass and compares them, or checks that an
 * attacking enemy can be hit.
 */
namespace Vantorix.Tests;

public class RingTests : GameTest
{
    /// <summary>
    /// Copies the positions into a new array, so an earlier result stays unchanged while the
    /// enemies move on.
    /// </summary>
    static Vector2[] PositionsOf(List<EnemyFlight> ring) => [.. ring.Select(static fly => fly.Transform.LocalPosition)];

    /// <summary>Each enemy moves to the position of the next one, so that no position stays empty.</summary>
    [Fact]
    public void Enemies_of_a_ring_formation_move_on_to_the_next_position()
    {
        List<EnemyFlight> ring = TestWave.Send("line5 move=ring");
        Vector2[] before = PositionsOf(ring);
        Assert.Equal(5, before.Length);
        Run(2.8f);
        Vector2[] after = PositionsOf(ring);
        // The remainder closes the ring: of 5 enemies, number 3 moves to the old place of number
        // 4, and number 4 to that of number 0.
        for (int i = 0; i < before.Length; i++)
            Assert.True(
                Vector2.Distance(before[(i + 1) % before.Length], after[i]) < 0.1f,
                $"{i}: {before[i]} {after[i]}"
            );
    }

    /// <summary>Otherwise, the wave would wait for this enemy forever.</summary>
    [Fact]
    public void Enemy_that_leaves_a_ring_formation_for_an_attack_can_be_hit()
    {
        List<EnemyFlight> ring = TestWave.Send("line5 move=ring", until: 0.5f);
        ring[0].Enemy.FormationAttacks!.Fly.IsPlanned = true;
        Run(7);
        Assert.All(ring, static fly => Assert.True(fly.Get<BoxCollider>()!.Enabled));
    }

    [Fact]
    public void Mirroring_formation_ends_up_flipped_horizontally()
    {
        List<EnemyFlight> figure = TestWave.Send("line5 move=mirror", until: 5);
        Vector2[] before = PositionsOf(figure);
        Run(6);
        // An enemy at (2, 3) has to end within 0.15 of (-2, 3).
        Assert.All(
            before.Zip(PositionsOf(figure)),
            static pair =>
                Assert.True(Vector2.Distance(pair.First with { X = -pair.First.X }, pair.Second) < 0.15f, $"{pair}")
        );
    }
}
