using System.Security.Cryptography;
using Microsoft.AspNetCore.Routing;

namespace Vantorix.Server;

// Endpoints with which the operator restores a player's lost password or progress.
static partial class OperatorEndpoints
{
    /// <summary>Without characters that are easily confused, such as o and 0.</summary>
    const string PasswordCharacters = "abcdefghjkmnpqrstuvwxyz23456789";
    const int PasswordLength = 10;

    static void MapAccounts(RouteGroupBuilder routes, IServiceProvider services, TurnQueue turns)
    {
        AccountRequests accounts = services.GetRequiredService<AccountRequests>();
        ReplacedSaves replacedSaves = services.GetRequiredService<ReplacedSaves>();
        routes.MapPost(
            ServerEndpoints.RestoreProgress,
            (string id) => RestoreProgress(turns, () => replacedSaves.Restore(id), id)
        );
        // With "alone=true", all devices are logged out, so that only somebody with the new password gets in.
        routes.MapPost(
            ServerEndpoints.ResetPassword,
            (string id, bool? alone) => ResetPassword(turns, accounts, id, shouldSignOutDevices: alone == true)
        );
    }

    /// <param name="restore">Returns the restored progress, or null if there is none.</param>
    static async Task<IResult> RestoreProgress(TurnQueue turns, Func<PlayerSave?> restore, string id) =>
        await turns.Run(restore).ConfigureAwait(false) is { } restored
            ? Results.Text(
                $"Level {restored.CampaignLevel} is restored when the player next starts the game. Send the same command again to undo this.\n"
            )
            : NotFound($"There is no other progress of {id} to restore.\n");

    static async Task<IResult> ResetPassword(
        TurnQueue turns,
        AccountRequests accounts,
        string id,
        bool shouldSignOutDevices
    )
    {
        if (await turns.Run(() => accounts.FindLoginName(id)).ConfigureAwait(false) is not { } name)
            return NotFound($"There is no account {id}.\n");
        string password = RandomNumberGenerator.GetString(PasswordCharacters, PasswordLength);
        string proof = AccountProof.Create(name, password);
        await turns
            .Run(() =>
            {
                accounts.SetProof(name, proof);
                if (shouldSignOutDevices)
                    accounts.SignOutAllDevices(name);
            })
            .ConfigureAwait(false);
        return Results.Text(
            $"{name} now signs in with {password} and can change this password in the account window.\n"
        );
    }
}
