namespace Vantorix.Server;

// A dozen clans of simulated players, so that not even the first player finds an empty list.
public sealed partial class ClanRegistry
{
    /// <summary>Names of the simulated clans, each with an emblem that suits it.</summary>
    static readonly (string Name, int Emblem)[] SimulatedClans =
    [
        ("Nova Guard", 7),
        ("Iron Comets", 1),
        ("Void Runners", 9),
        ("Star Foxes", 0),
        ("Solar Tide", 12),
        ("Night Orbit", 15),
        ("Quasar Pack", 4),
        ("Red Horizon", 17),
        ("Zenith", 19),
        ("Lost Signal", 18),
        ("Moon Wolves", 8),
        ("Aurora", 11),
    ];

    /// <summary>Creates the clan record of a simulated player who has never been in a clan.</summary>
    public static ClanPlayer CreateSimulatedPlayer(SimulatedPlayer player) =>
        new()
        {
            Member = new ClanMember
            {
                PlayerId = player.Id,
                Name = player.Name,
                Avatar = player.Card.Avatar,
            },
        };

    /// <summary>Does nothing if there are clans already.</summary>
    void CreateSimulatedClans()
    {
        bool hasClans = store.Find<LastNumber>(LastNumberId) != null;
        if (hasClans)
            return;
        for (int i = 0; i < SimulatedClans.Length; i++)
        {
            // Clans have different sizes, in no obvious order.
            const int MinMembers = 7;
            int memberCount = MinMembers + i * 5 % 13;
            // Take every twelfth player, so that each clan has good and bad ones.
            SimulatedPlayer[] members =
            [
                .. Enumerable
                    .Range(0, memberCount)
                    .Select(member => simulatedPlayers.All[i + member * SimulatedClans.Length]),
            ];
            ClanInfo settings = new()
            {
                Name = SimulatedClans[i].Name,
                Emblem = SimulatedClans[i].Emblem,
                RequiredLevel = i % 4 * ClanRules.RequiredLevelStep,
            };
            CreateSimulatedClan(settings, members);
        }
    }

    /// <param name="members">The first one becomes the leader.</param>
    void CreateSimulatedClan(ClanInfo settings, SimulatedPlayer[] members)
    {
        const int MaxPoints = 40_000;
        Clan? clan = null;
        foreach (SimulatedPlayer member in members)
        {
            ClanPlayer player = CreateSimulatedPlayer(member);
            if (clan == null)
                clan = Create(settings, player);
            else
                Admit(clan, player);
            AddPoints(clan, player, (int)(MaxPoints * member.Skill * member.GetStableRandom("clan")));
        }
    }
}
