global using System.Numerics;
global using Fernhollow.Engine.Controls;
global using Fernhollow.Engine.Device;
global using Fernhollow.Engine.Scenes;
global using Fernhollow.Foundation.Localization;
global using Fernhollow.Game.Core;
global using Fernhollow.Journeys.Fixture;
global using Fernhollow.Model.Core;
