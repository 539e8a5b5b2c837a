using Fernhollow.Model.Services;

namespace Fernhollow.Server.Services;

/// <summary>Credits a watched video by the rule that its feature gave to <see cref="Routes.MapVideo"/>.</summary>
internal sealed class VideoFeature : ServerFeature
{
    public override void Map(Routes routes) => routes.Map(ApiCalls.AdmobCheat, (player, request) =>
    {
        var video = VideoParameter.Parse(request.CustomData, player.Session.Options.AdGameId, player.Id);
        Refuse.If(video is null, Errors.InvalidRequest);
        Refuse.Unless(routes.Videos.TryGetValue(video.Type, out var credit), Errors.NotAvailable);
        credit(player, video);
    });
}
