"""What the server answers, request by request, and what it keeps. An answer is a text; None: there is no such address."""
import hashlib
import json
import os
from datetime import datetime, timedelta, timezone

START_STATE = {
    'users': {},
    'codes': {'WELCOME': {'rewards': '[Gem;100],[Gold;5000]', 'left': 1000, 'expires': '2099-01-01 00:00:00', 'usedBy': []}},
    'realm': {},
    'tournament': {},
}
START_EVENTS = {
    'summon': {'id': '1', 'heroName': 'Katti', 'opensIn': '0s', 'closesIn': '7d', 'versionAndroid': '1.0.0'},
    'preorder': {'opensIn': '3d'},
    'season': {'endsIn': '14d'},
}


def span(text):
    return timedelta(seconds=float(text[:-1]) * {'s': 1, 'm': 60, 'h': 3600, 'd': 86400}[text[-1]])


def written(moment):
    return moment.strftime('%Y-%m-%d %H:%M:%S')


def number(text, kind=int):
    try:
        return kind(text)
    except (TypeError, ValueError):
        return kind(0)


def compact(value):
    return json.dumps(value, ensure_ascii=False, separators=(',', ':'))


class Server:
    def __init__(self, folder, min_version, time_offset, testers):
        self.folder, self.min_version, self.offset, self.testers = folder, min_version, span(time_offset), testers
        folder.mkdir(parents=True, exist_ok=True)
        for name, start in (('state.json', START_STATE), ('events.json', START_EVENTS)):
            if not (folder / name).exists():
                self.write(name, start)

    # ---- What is kept.
    def read(self, name):
        return json.loads((self.folder / name).read_text('utf-8'))

    def write(self, name, value):
        fresh = self.folder / (name + '.new')
        fresh.write_text(json.dumps(value, ensure_ascii=False, indent=1), 'utf-8')
        os.replace(fresh, self.folder / name)

    def now(self):
        return datetime.now(timezone.utc) + self.offset

    def moment(self, event, key):
        changed = datetime.fromtimestamp((self.folder / 'events.json').stat().st_mtime, timezone.utc)
        return changed + span(event[key])

    def owns(self, state, user, secret):
        """Whoever saved first under an id is the only one who may go on with it."""
        known = state['users'].get(user)
        return self.testers or not known or known['secret'] == hashlib.sha256(secret.encode()).hexdigest()

    # ---- The requests.
    def answer(self, path, query, form, secret):
        state = self.read('state.json')
        before = compact(state)
        handler = {
            'Korvanth/SaveUserData.php': self.save,
            'Korvanth/GiftCode.php': self.gift_code,
            'Korvanth/EventSummon.php': self.summon_event,
            'Korvanth/TimeEndEvent.php': self.preorder_time,
            'Adjust/adjust-remote.php': lambda *_: compact({'isStart': '1', 'isSandbox': '0'}),
            'Korvanth/Valan/SendRankValan.php': self.send_realm,
            'Korvanth/Valan/GetRankValan.php': lambda state, *_: compact({'listUserRankValan': realm_ranking(state)[:100]}),
            'Korvanth/Valan/GetMyRankValan.php': self.my_realm,
            'Korvanth/V2/SendRankTournamentV2.php': self.send_tournament,
            'Korvanth/V2/GetRankTournamentV2.php': lambda state, *_: compact({'lstUserTournament': tournament_ranking(state)[:100]}),
            'Korvanth/V2/GetMyRankTournamentV2.php': self.my_tournament,
            'Korvanth/GetReward.php': self.season,
            'PVPMode.php': lambda *_: '1',
        }.get(path)
        text = handler(state, query, form, secret) if handler else None
        if compact(state) != before:
            self.write('state.json', state)
        return text

    def save(self, state, query, form, secret):
        if 'GetVersionData' in query:
            return compact({'id': 1, 'AndroidVersion': self.min_version, 'IOSVersion': self.min_version, 'isOpen': True,
                            'timeReopen': '', 'reason': '', 'seasonTimeStart': '', 'seasonTimeEnd': '', 'currentSeason': 1})
        user = query.get('userID') or form.get('userID')
        if not user:
            return '-1'
        if 'GetUserData' in query:
            known = state['users'].get(user)
            if not known:
                return '0'
            return compact(known['record']) if self.owns(state, user, secret) else '-1'
        if 'RegisterNewUser' not in form or not self.owns(state, user, secret):
            return '0'
        known = state['users'].setdefault(user, {'secret': hashlib.sha256(secret.encode()).hexdigest(), 'record': {}})
        known['record'] = {'id': known['record'].get('id', str(len(state['users']))), 'userID': user,
                           'userName': form.get('userName', ''), 'userData': form.get('userData', ''),
                           'version': form.get('version', ''), 'isBlock': 0}
        return '1'

    def gift_code(self, state, query, form, secret):
        code, user = state['codes'].get(form.get('Code', '')), form.get('UserID')
        if not user or not self.owns(state, user, secret):
            return '0'
        if not code:
            return '2'
        if user in code['usedBy']:
            return '5'
        if code['left'] <= 0:
            return '3'
        if code['expires'] < written(self.now()):
            return '4'
        code['left'] -= 1
        code['usedBy'].append(user)
        return code['rewards']

    def summon_event(self, state, query, form, secret):
        event = self.read('events.json').get('summon')
        if not event or event['versionAndroid'] != form.get('version'):
            return '0'
        opens, closes = self.moment(event, 'opensIn'), self.moment(event, 'closesIn')
        return compact({'id': event['id'], 'heroName': event['heroName'], 'startTime': written(opens), 'closeTime': written(closes),
                        'isOpen': '1' if opens <= self.now() < closes else '0', 'reason': '',
                        'versionAndroid': event['versionAndroid'], 'versionIOS': event['versionAndroid'], 'haveUpdate': 0,
                        'timeNow': written(self.now())})

    def preorder_time(self, state, query, form, secret):
        opens = self.moment(self.read('events.json')['preorder'], 'opensIn')
        return compact({'timeNow': written(self.now()), 'timeOpen': written(opens)})

    # ---- The rankings.
    def send_realm(self, state, query, form, secret):
        user = query.get('userID')
        if user and self.owns(state, user, secret):
            state['realm'][user] = {'userID': user, 'userName': form.get('userName', ''), 'stage': number(form.get('stage')),
                                    'time': number(form.get('time'), float)}
        return '1'

    def my_realm(self, state, query, form, secret):
        return compact(next((row for row in realm_ranking(state) if row['userID'] == query.get('userID')), None))

    def send_tournament(self, state, query, form, secret):
        user = form.get('UserID')
        if user and self.owns(state, user, secret):
            try:
                info = json.loads(form.get('TournamentInfo', ''))
                place = {'Floor': int(info['floor']), 'Level': int(info['level'])}
            except (ValueError, TypeError, KeyError):
                return '0'
            before = state['tournament'].get(user, {})
            now = {'UserID': user, 'UserName': form.get('UserName', ''), 'tournamentInfo': info,
                   'Reward': before.get('Reward', {'rewardID': 0, 'rankID': 0}), **place, 'time': number(form.get('time'))}
            # Each day's maze begins at the bottom again; the season remembers the best of them.
            state['tournament'][user] = min(now, before or now, key=height)
        return '1'

    def my_tournament(self, state, query, form, secret):
        own = next((row for row in tournament_ranking(state) if row['UserID'] == form.get('UserID')), None)
        return compact(own) if own else '-1'

    def season(self, state, query, form, secret):
        if 'GetTimeEndSeason' in query:
            return written(self.moment(self.read('events.json')['season'], 'endsIn')) + '|' + written(self.now())
        user = query.get('ReceiveReward')
        own = state['tournament'].get(user)
        if not own or own['Reward']['rewardID'] != 1 or not self.owns(state, user, secret):
            return '-1'
        own['Reward'] = {'rewardID': 0, 'rankID': 0}
        return '1'


def realm_ranking(state):
    rows = sorted(state['realm'].values(), key=lambda row: (-row['stage'], row['time']))
    return [{**row, 'rank': place} for place, row in enumerate(rows, 1)]


def height(row):  # in the maze; the highest first
    return -row['Floor'], -row['Level'], row['time']


def tournament_ranking(state):
    rows = sorted(state['tournament'].values(), key=height)
    return [{**row, 'Rank': place} for place, row in enumerate(rows, 1)]
