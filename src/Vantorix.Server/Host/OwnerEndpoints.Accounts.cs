/*
 * Maps two owner commands: one brings back a player's other saved progress, the other gives an
 * account a new random password. Both are added to the group they are handed, whose metadata
 * restricts them to the owner. Access to the stored data goes through the turn queue, and an
 * unknown id is answered with 404.
 */
using System.Security.Cryptography;
using Microsoft.AspNetCore.Routing;

namespace Vantorix.Server;

// Endpoints with which the owner restores a player's lost password or progress.
static partial class OwnerEndpoints
{
    /// <summary>Without characters that are easily confused, such as o and 0.</summary>
    const string PasswordCharacters = "abcdefghjkmnpqrstuvwxyz23456789";
    /// <summary>
    /// With 31 possible characters, ten of them give about 8 × 10^14 passwords, or 49 bits.
    /// </summary>
    const int PasswordLength = 10;

    static void OpenAccounts(RouteGroupBuilder owner, IServiceProvider services, TurnQueue turns)
    {
        AccountRequests accounts = services.GetRequiredService<AccountRequests>();
        Store store = services.GetRequiredService<Store>();
        ReplacedGames replaced = services.GetRequiredService<ReplacedGames>();
        owner.MapPost(
            Doors.GameBefore,
            async (string id) =>
                await turns.Run(() => replaced.Restore(PlayerIds.Find(store, id))).ConfigureAwait(false) is { } game
                    ? Results.Text(
                        $"Level {game.lv} is restored when the player next starts the game. Send the same command again to undo this.\n"
                    )
                    : Results.Text(
                        $"There is no other progress of {id} to restore.\n",
                        statusCode: StatusCodes.Status404NotFound
                    )
        );
        owner.MapPost(
            Doors.Password,
            async (string id, bool? alone) =>
            {
                // The name found here, not the id as sent, is used for everything that follows.
                if (await turns.Run(() => accounts.FindName(id)).ConfigureAwait(false) is not { } name)
                    return Results.Text($"There is no account {id}.\n", statusCode: StatusCodes.Status404NotFound);
                string password = RandomNumberGenerator.GetString(PasswordCharacters, PasswordLength);
                // Computed between the two turns, so it holds up no other work. Only this proof is
                // stored through accounts; the password itself appears just in the reply.
                string proof = AccountProof.Of(name, password);
                await turns
                    .Run(() =>
                    {
                        accounts.SetProof(name, proof);
                        // A missing alone counts as false and leaves the devices logged in.
                        // Logging out shares the turn with the new proof, so no other turn comes
                        // between them.
                        if (alone == true)
                            accounts.LogOutAllDevices(name);
                    })
                    .ConfigureAwait(false);
                return Results.Text(
                    $"{name} now signs in with {password} and can change this password in the account window.\n"
                );
            }
        );
    }
}
