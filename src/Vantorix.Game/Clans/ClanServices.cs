/*
 * Offers a request to join a boss world whose body is empty.
 */
namespace Vantorix.Game;

[Unbuilt("the world boss's server")]
public partial class JoinBossWorld : Component
{
    public void RequestJoinBossWorld(bool user, int bossId) { }
}
